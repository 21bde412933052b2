// The names and descriptions of the materials in Chinese.

import type { ContentTranslation } from "../../tables";
import type { MaterialId } from "../en/articles";

/**
 * Maps material ids to the Chinese text shown for them, as plain data with no logic. The id type
 * is imported from the English articles module, so that module decides which keys must exist here:
 * leaving out an id, or adding an unknown one, fails to compile. Ids stay untranslated because
 * they are the lookup keys; only the strings inside an entry are Chinese. Every entry has a name,
 * while a description appears mainly on the circuit parts, nuclear matter and special materials,
 * so code reading an entry must cope with its absence. Readonly blocks replacing entries at
 * compile time but does not freeze the object at run time.
 */
export const MATERIAL_TEXTS_ZH: Readonly<Record<MaterialId, ContentTranslation>> = {
  // Metals
  steel_mild: { name: "低碳钢（A36）" },
  steel_rha: { name: "RHA 钢（均质轧制装甲钢）" },
  steel_hha: { name: "高硬度钢（HHA）" },
  steel_cast: { name: "铸钢（炮塔）" },
  steel_304: { name: "304 不锈钢" },
  al_5083: { name: "5083 铝合金（装甲）" },
  al_6061: { name: "6061-T6 铝合金" },
  titanium: { name: "钛合金 Ti-6Al-4V" },
  copper: { name: "铜" },
  brass: { name: "黄铜" },
  lead: { name: "铅" },
  tungsten: { name: "钨（重合金）" },
  du: { name: "贫铀" },
  cast_iron: { name: "铸铁" },
  magnesium: { name: "镁" },
  al_7075: { name: "7075-T6 铝合金" },
  steel_maraging: { name: "马氏体时效钢（350 级）" },
  tantalum: { name: "钽" },

  // Ceramics, stone and ground
  glass: { name: "玻璃（钠钙）" },
  alumina: { name: "氧化铝（Al₂O₃）" },
  sic: { name: "碳化硅" },
  b4c: { name: "碳化硼" },
  concrete: { name: "混凝土" },
  brick: { name: "砖" },
  granite: { name: "花岗岩" },
  ice: { name: "冰" },
  sand: { name: "沙" },
  soil: { name: "土壤 / 黏土" },
  wc: { name: "碳化钨" },
  zirconia: { name: "氧化锆（Y-TZP）" },
  concrete_hs: { name: "高强度混凝土" },
  sandstone: { name: "砂岩" },
  gypsum: { name: "石膏板（隔墙）" },
  asphalt: { name: "沥青" },

  // Plastics, fibres and wood
  polycarbonate: { name: "聚碳酸酯" },
  aramid: { name: "芳纶（凯夫拉）" },
  uhmwpe: { name: "UHMWPE（迪尼玛）" },
  fiberglass: { name: "玻璃钢" },
  rubber: { name: "橡胶" },
  foam_pu: { name: "聚氨酯泡沫" },
  wood_oak: { name: "木材（橡木）" },
  wood_pine: { name: "木材（松木）" },

  // The body
  gelatin: { name: "弹道明胶" },
  skin: { name: "皮肤" },
  fat: { name: "脂肪" },
  muscle: { name: "肌肉" },
  organ: { name: "内脏" },
  lung: { name: "肺" },
  brain: { name: "大脑" },
  bone: { name: "皮质骨" },
  cartilage: { name: "软骨" },
  heart: { name: "心肌" },
  cerebellum: { name: "小脑" },
  liver: { name: "肝脏" },
  spleen: { name: "脾脏" },
  stomach: { name: "胃" },
  kidney: { name: "肾脏" },
  intestine: { name: "小肠" },
  colon: { name: "大肠" },

  // Liquids
  blood: { name: "血液" },
  water: { name: "水" },
  diesel: { name: "柴油" },
  gasoline: { name: "汽油" },
  oil_hydraulic: { name: "液压油" },
  mercury: { name: "汞" },

  // Explosives and propellants
  tnt: { name: "TNT" },
  comp_b: { name: "B 炸药" },
  c4: { name: "塑性炸药（C-4）" },
  era_explosive: { name: "爆炸反应装甲炸药" },
  hesh_filler: { name: "碎甲弹装药" },
  propellant: { name: "发射药（硝化棉）" },
  black_powder: { name: "黑火药" },
  primer_poly: {
    name: "聚合物起爆药",
    description:
      "一种一惹就炸的聚合物：约 80 °C 的温度或约 8 m/s 的撞击就能让它起爆。它自身能量很小，却能引爆贴着它的炸药，哪怕那一下撞击本身还不够。",
  },
  rdx: { name: "RDX（黑索金）" },
  petn: { name: "PETN（导爆索）" },
  anfo: { name: "铵油炸药（ANFO）" },
  thermite: { name: "铝热剂" },

  // Nuclear
  u235: {
    name: "铀-235（浓缩）",
    description:
      "反应堆和枪式原子弹用的易裂变金属。静置的一块只会噼啪作响：要有快中子，或者把它压到 1.4 倍的密度，链式反应才会开始。小于临界尺寸，链式反应就会自行熄灭。",
  },
  pu239: {
    name: "钚-239（δ 相）",
    description: "铀的“急性子”兄弟：静置时噼啪作响的劲头大得多，压到 1.3 倍的密度就会起爆。更小的一块就足以达到临界。",
  },
  beryllium: {
    name: "铍（反射层）",
    description: "一种又轻又刚硬的金属，会把中子弹回去。给核芯包上一层，核芯小一些也照样能达到临界。",
  },
  neutron_initiator: {
    name: "中子引发器",
    description: "一个不挨打也一直放出中子的中子源。请把它放在核芯正中，链式反应要从那里开始。",
  },

  // Circuit parts
  wire_red: {
    name: "红色导线",
    description: "第一通道的绝缘导线：只与红色导线、焊点和电气元件相连。超过 150 °C 绝缘层就没了，它也会与裸金属相连。",
  },
  wire_blue: {
    name: "蓝色导线",
    description:
      "第二通道的绝缘导线。红线和蓝线交叉也互不相碰，所以一张图里容得下两条电路。它的绝缘层同样能撑到 150 °C。",
  },
  terminal: {
    name: "焊点",
    description: "一滴焊锡，把绝缘导线接到裸金属上。电路要经过钢板或车体继续往前走，就在那里点上一滴。",
  },
  pvc: {
    name: "PVC 绝缘体",
    description: "家用电线外面包的就是这种塑料。它每毫米能挡住 30 kV，约 200 °C 时变软。",
  },
  mica: {
    name: "云母",
    description: "一种能剥成薄片的矿物。它到 1280 °C 仍然绝缘，每毫米能挡住 120 kV，是 PVC 的四倍。",
  },
  fuse_link: {
    name: "保险丝",
    description: "一小段细锡丝，一直导通，直到电流把它加热到 225 °C。然后它就熔断，电路从此断开。",
  },
  battery: {
    name: "电池",
    description: "12 V 电源：画得越大，供的电流越大。打坏了会短路、发热、燃烧。",
  },
  capacitor: {
    name: "电容器",
    description: "一开始就充到 400 V，放电时一次放光。电池太慢的地方就用它。",
  },
  hv_generator: {
    name: "高压发生器",
    description: "产生 20 kV 的高压，电流却微乎其微。在导线上留个间隙，电火花就会跳过约 6 mm 的空气，把燃料点着。",
  },
  piezo: {
    name: "压电晶体",
    description: "这种晶体被压碎时，自己会发出 30 mJ 的脉冲。把它直接接到雷管上：不需要电池。",
  },
  pressure_switch: {
    name: "压力板",
    description: "被压缩 1% 时闭合，并保持闭合。把它放在重物或撞击会落下的地方。它需要电源。",
  },
  tripwire: {
    name: "绊线",
    description: "一根细线，断了反而接通电路，并保持接通。把它横着拉在路上。它需要电源。",
  },
  contact_switch: {
    name: "接触开关",
    description: "一碰就闭合，碰得再轻也算，之后保持闭合。它需要电源。",
  },
  thermal_switch: {
    name: "恒温器",
    description: "到 70 °C 时闭合，之后就算凉下来也保持闭合。它需要电源。",
  },
  inertia_switch: {
    name: "撞击传感器",
    description: "受到 5 m/s 的冲击时闭合，并保持闭合。慢慢推它，它不会闭合。它需要电源。",
  },
  proximity_sensor: {
    name: "接近传感器",
    description: "只要 3 cm 以内有东西，就保持闭合。它看不见自己所在的那个物体。它需要电源。",
  },
  magnetic_sensor: {
    name: "磁性传感器",
    description: "只要八厘米以内有钢或通电的电磁铁，就保持闭合。它需要电源。",
  },
  photocell: {
    name: "光电管",
    description: "只要 30 cm 以内有亮着的灯、火焰或灼热的金属，就保持闭合。它需要电源。",
  },
  neutron_detector: {
    name: "中子探测器",
    description: "只要每毫秒约有二十个中子穿过它，就保持闭合。它需要电源。",
  },
  delay_line: {
    name: "延时线",
    description:
      "以每毫秒 25 毫米的速度传递信号：画得越长，信号到得越晚。从一个开关引出长短不同的几条，就能让几份装药依次起爆。",
  },
  radio_rx: {
    name: "无线电接收器",
    description: "发射器通电或你按下 ⚡ 按钮时闭合，过后重新断开。它需要电源。",
  },
  radio_tx: {
    name: "无线电发射器",
    description: "通电期间，让场景里的所有接收器闭合。至少要给它 1 W。",
  },
  detonator: {
    name: "电雷管",
    description: "3 mJ 的脉冲就能让它起爆，再引爆贴着它的炸药。在它和电池之间放一个开关。",
  },
  ebw_detonator: {
    name: "EBW 雷管",
    description: "带爆炸桥丝的雷管，只有 20 kW 同时涌来才会起爆。用电容器给它供电，千万别用电池。",
  },
  igniter: {
    name: "电点火器",
    description: "2 mJ 的脉冲就能让它燃起来，点着贴着它的燃料。把它紧贴油箱画，或者画在油箱里。",
  },
  heater: {
    name: "镍铬电热丝",
    description: "一种通电就发红的电阻合金。它能点燃燃料，也能让恒温器闭合，到 1400 °C 自己会熔化。",
  },
  lamp: {
    name: "灯",
    description: "通电就亮，到 10 W 时达到最大亮度。一旦打碎，就再也不亮了。",
  },
  electromagnet: {
    name: "电磁铁",
    description: "通电时吸引钢，自己也受到同样大的拉力。把它固定牢，不然就是它朝钢飞过去。",
  },
  ground: {
    name: "接地",
    description: "一条通往大地的路，哪条电路碰到它，哪条就短路。让它离你还用得着的电路远一点。",
  },
  impact_initiator: {
    name: "撞击引发器",
    description:
      "在被 60 m/s 的撞击压碎之前，它一声不吭。然后它只“说”一次话：放出一阵快中子，持续 0.2 ms。把它放在核芯各部分将要相遇的地方。",
  },
  fuze_inertia: {
    name: "惯性引信",
    description: "受到 20 m/s 的冲击就起爆，慢慢推它则不会。让它贴着要由它引发的装药或延期药柱。",
  },
  delay_pellet: {
    name: "延期药柱",
    description: "以每毫秒 40 mm 的速度从引信烧到装药。它的长度就是延时：画长一点，炮弹就钻得更深才炸开。",
  },
  fuze_heavy: {
    name: "重型炮弹引信",
    description:
      "给几吨重的炮弹用的引信，这种炮弹就算钻进混凝土也是慢慢减速的。它受到 5 m/s 的冲击就起爆，只有普通惯性引信所需冲击的四分之一。",
  },
  explosive_d: {
    name: "D 炸药（苦味酸铵）",
    description: "穿甲弹的装药，因为撞上装甲的那一下它扛得住。它需要引信，或者在 300 °C 下烤上一阵。",
  },
  manual_switch: {
    name: "手动开关",
    description: "你按下 ⚡ 按钮时闭合，并保持闭合。把它放在电池和负载之间。",
  },

  // Machines and matter that no laboratory has, and special materials
  bh_generator: {
    name: "黑洞发生器",
    description: "接上电池，就会打开一个和图形一样大的黑洞。两个黑洞会互相绕转，然后合并。",
  },
  neutronium: {
    name: "中子态物质",
    description: "中子星的物质。它撞上什么就毁掉什么，几乎不减速，引力还会把碎片吸过来。连力场也会被它撕破。",
  },
  degenerate_matter: {
    name: "简并态物质",
    description: "白矮星的物质，中子态物质的弱化版。它一边破坏一边减速，低于 20 m/s 就只是碰一下而已。",
  },
  laser_generator: {
    name: "激光发生器",
    description:
      "用光束切割，接电池时是红光，接高压时是蓝光，而且强得多。玻璃放它过去，力场挡得住它。它从导线对面的一侧射出。",
  },
  plasma_generator: {
    name: "等离子发生器",
    description:
      "每次模拟只发射一个脉冲，速度 1.2 km/s。等离子体遇到什么，就灼烧、推开、熔化什么。它从导线对面的一侧射出。",
  },
  gamma_generator: {
    name: "伽马射线发生器",
    description:
      "放出一个锥形的射线束，能加热物体、打断结合键、引爆炸药、唤醒易裂变金属。铅会在其中投下阴影。它从导线对面的一侧射出。",
  },
  antimatter: {
    name: "反物质",
    description: "谁碰到它，就和它一同湮灭，而且只要碰一下，整块都会起爆。把它关在元素稳定器里。",
  },
  elemental_stabilizer: {
    name: "元素稳定器",
    description: "装反物质、奇异物质和超强酸的容器。它很脆：把它画在它们周围，要放它们出来，就把它打裂。",
  },
  hyper_acid: {
    name: "超强酸",
    description: "碰到什么就腐蚀什么，每一滴能吃掉约六倍于自身体积的东西。只有元素稳定器装得住它。",
  },
  corroded_metal: {
    name: "锈蚀金属",
    description: "超强酸啃剩的金属：一层褐色的硬壳，再挨一下就碎。",
  },
  necrotic_tissue: {
    name: "坏死组织",
    description: "超强酸啃剩的活组织：一团死物，几乎连自己都拢不住。",
  },
  field_generator: {
    name: "力场发生器",
    description: "通电期间，在自己周围撑起一个护罩。只有中子态物质、黑洞或阿库别瑞弹能撕破护罩，而且一破就再也合不上。",
  },
  fusion_core: {
    name: "聚变核芯",
    description: "通电、核爆的火球或反物质爆炸都能点燃它。它的火球比反物质的更大，也更热。",
  },
  vacuum_generator: {
    name: "伪真空发生器",
    description: "一通电就打开一个泡，不断长大，直到吞掉整个场景。什么也挡不住它。",
  },
  warp_generator: {
    name: "阿库别瑞发生器",
    description: "把它画在哪个物体里，它就把哪个物体加速到每秒三十公里。物体一受阻减速，曲速泡就会破灭。",
  },
  strange_matter: {
    name: "奇异物质",
    description: "把碰到的东西变成更多的自己，但放过电路和其他奇特物质。只有元素稳定器装得住它。",
  },
  gold: {
    name: "金",
    description: "一种又软又重的金属，只会凹陷、拉长，不会开裂。它的导电性极好。",
  },
  diamond: {
    name: "金刚石",
    description: "世上最硬的材料，却也很脆：重重一击就能让它粉碎。超过 750 °C 它会燃烧。",
  },
  napalm: {
    name: "凝固汽油",
    description: "变稠的汽油，碰到什么就粘在什么上，再慢慢往下流。它在 200 °C 时着火，能烧 12 s。",
  },
  varnium: {
    name: "瓦恩合金",
    description: "一种虚构的金属，很重，强度远超任何真实金属。瓦恩合金板要弯上好大一截才会撕裂。",
  },
  kinetium: {
    name: "动能金属",
    description: "一种虚构的金属。动能金属把挨的打都吸下来，等最后一击过去片刻，再用一个脉冲全数奉还。",
  },
  aegis_metal: {
    name: "振合金",
    description: "一种虚构的金属，和钛一样轻，能吞掉中弹时的冲击。用它做盾牌和车体。",
  },
  bedrock: {
    name: "Bedrock",
    description: "什么都打不碎、推不动、熔不掉它，只有黑洞能把它吞下去。用它造地面、墙壁和框架。",
  },
};
