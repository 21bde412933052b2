// The names, descriptions and penetration notes of the projectiles in Chinese.
import type { ContentTranslation } from "../../tables";

/**
 * Gives the Chinese texts by projectile id, in the shape that the `projectiles` table of
 * `ContentTables` asks for. The lookups in `contentTexts.ts` take an entry by its exact own key,
 * so an id that matches no entry shows the projectile's own texts. An entry may leave out its
 * description or penetration note, and that text alone then comes from the record. Keys are plain
 * strings to the compiler: a mistyped id raises no error and merely brings the record's texts
 * back. Figures are written into the sentences, so a change to a projectile's data has to be
 * repeated here by hand.
 */
export const PROJECTILE_TEXTS_ZH: Readonly<Record<string, ContentTranslation>> = {
  "9mm_fmj": {
    name: "9×19 mm 全金属被甲弹",
    description: "铅芯外包铜被甲：手枪和冲锋枪的常用弹。",
  },
  "9mm_jhp": {
    name: "9 mm 空尖弹",
    description: "铜被甲里装铅，弹尖是空的。肉会把弹尖撑开，子弹就把能量花在那里，不再往前飞。",
  },
  "45acp": {
    name: ".45 ACP",
    description: "又重又慢：一颗包着铜被甲的粗大铅弹，速度 255 m/s。",
  },
  "22lr": {
    name: ".22 LR",
    description: "光秃秃的铅，一共 2.6 g，用来练枪和打易拉罐。",
  },
  "556_m855": {
    name: "5.56 mm M855",
    description: "北约步枪的常用弹，铅芯前面有一个钢尖。",
  },
  "762x39": {
    name: "7.62×39 mm M43",
    description: "卡拉什尼科夫步枪用的弹。弹芯是低碳钢，当年比铅便宜。",
  },
  "762x51": {
    name: "7.62×51 mm M80",
    description: "铅芯外包铜被甲，供北约的机枪和精确射手使用。",
  },
  "762_api": {
    name: "7.62 mm 穿甲弹",
    description: "别的子弹装铅的地方，它装的是淬硬的钢。别的子弹只会溅成一片的钢板，它能打穿。",
  },
  "338_lapua": {
    name: ".338 拉普阿马格南",
    description: "为远程步枪而造。2009年，一名英国狙击手在阿富汗用它在2475米外连续两次命中。",
  },
  "50bmg": {
    name: ".50 BMG M2",
    description: "重机枪弹，弹芯是低碳钢。它有五颗步枪弹头那么重。",
  },
  "50bmg_m33": {
    name: ".50 BMG M33 普通弹",
    description: "后来的普通弹，比 M2 稍轻，也稍快。弹芯还是低碳钢。",
  },
  "50bmg_m8": {
    name: ".50 BMG M8 穿甲燃烧弹",
    description: "硬钢弹芯，前面装着燃烧剂。撞上装甲的那一下点着弹尖，弹芯继续往里走。",
    penetrationNote: "100 米",
  },
  "50bmg_m1": {
    name: ".50 BMG M1 燃烧弹",
    description: "弹尖装燃烧剂，后面是铅，专门用来点着飞机的油箱。",
  },
  "50bmg_mk211": {
    name: ".50 BMG Mk 211 Raufoss",
    description: "钢杯里装着钨穿甲芯，弹尖里是两份燃烧剂夹一份炸药。它没有引信：撞击就能把它点着。",
    penetrationNote: "100 米",
  },
  "50bmg_slap": {
    name: ".50 BMG M903 SLAP",
    description: "7.62毫米的钨穿甲芯，弹托已经在枪口脱落。朝同一块板再打一发普通的.50弹，比一比。",
    penetrationNote: "1500 米，高硬度钢",
  },
  "127x108_b32": {
    name: "12.7×108 毫米 B-32 穿甲燃烧弹",
    description: "苏联版的 .50：硬钢弹芯，前面是装燃烧剂的弹尖。",
    penetrationNote: "100 米",
  },
  "145_api": {
    name: "14.5 mm 穿甲弹",
    description: "硬钢弹芯，对付轻装甲。它本是为反坦克枪造的，后来反坦克枪退了役，它还在重机枪里干活。",
  },
  "20mm_ap": {
    name: "20 mm 穿甲弹",
    description: "实心硬钢，不装炸药，供飞机和轻型反坦克炮使用。",
  },
  "30mm_apds": {
    name: "30 mm 脱壳穿甲弹（APDS）",
    description: "轻合金弹体裹着一根细钨芯。这种弹又轻又快；撞上装甲时弹体留在外面，钨芯独自往里钻。",
  },
  apfsds_120: {
    name: "120 mm 尾翼稳定脱壳穿甲弹",
    description: "带尾翼和轻风帽的钨杆。在炮管里填满它四周的弹托，已经在炮口脱落。",
  },
  apfsds_du: {
    name: "125 mm 尾翼稳定脱壳穿甲弹（贫铀）",
    description: "T-72 主炮用的贫铀杆。铀越磨越短，却始终是尖的，碎屑还会燃烧。",
  },
  heat_jet: {
    name: "通用聚能装药金属射流",
    description: "只有铜射流，就是 100 mm 装药打出来的那种。",
  },
  apcbc_75_kwk40: {
    name: "75 mm PzGr 39（KwK 40）",
    description: "四号坦克的制式炮弹。撞上装甲时，坚硬的被帽保住弹头；等炮弹穿过去，弹底引信再引爆那一小份装药。",
    penetrationNote: "1000 m，0°",
  },
  apcbc_75_kwk42: {
    name: "75 mm PzGr 39/42（豹式）",
    description: "四号坦克的炮弹，换成豹式更长的炮来打：在 1000 m 处多穿 40 mm 装甲。",
    penetrationNote: "1000 m，0°",
  },
  apcr_75: {
    name: "75 mm PzGr 40/42（豹式，钨芯）",
    description: "低碳钢弹体里的碳化钨弹芯，不装炸药。钨很紧缺，多数车组只分得到寥寥几发。",
    penetrationNote: "1000 m，0°",
  },
  apcbc_76_m62: {
    name: "76 mm M62 被帽穿甲弹（谢尔曼）",
    description: "后期谢尔曼的被帽弹，装药到目标里面才炸开。",
    penetrationNote: "1000 m，0°",
  },
  apcbc_85_br365: {
    name: "85 mm BR-365（T-34-85）",
    description: "T-34-85 的炮弹。它的钝头会咬住倾斜的装甲，不会弹开；外面那层轻风帽只是用来对付空气的。",
    penetrationNote: "1000 m，0°",
  },
  apcbc_88_pzgr39: {
    name: "88 mm PzGr 39（虎式 I）",
    description: "虎式 I 的被帽弹，带一小份装药。1942 年，几乎没有坦克能从正面吃得消它的 10.2 kg。",
    penetrationNote: "1000 m，0°",
  },
  ap_122_br471: {
    name: "122 mm BR-471（IS-2）",
    description: "二十五公斤，尖头，没有被帽和风帽，出自 IS-2 的炮。它打不穿的东西，往往也会被它打裂。",
    penetrationNote: "1000 m，0°",
  },
  apds_17pdr: {
    name: "17 磅炮脱壳穿甲弹（谢尔曼萤火虫）",
    description: "轻合金弹体里的碳化钨弹芯。有了它，谢尔曼萤火虫就能从正面对付虎式。",
    penetrationNote: "1000 m，0°",
  },
  apcbc_88_kwk43: {
    name: "88 mm PzGr 39/43（虎王，L/71）",
    description: "二战中最长的 88 mm 炮，炮管六米多长，让虎式 I 的炮弹再多打穿 66 mm 装甲。",
    penetrationNote: "1000 m，0°",
  },
  apcr_88_pzgr40: {
    name: "88 mm PzGr 40/43（钨芯）",
    description: "碳化钨弹芯，不装炸药。盟军的坦克没有它打不穿的，只是没造多少发。",
    penetrationNote: "1000 m，0°",
  },
  panzerfaust: {
    name: "铁拳 60（金属射流）",
    description: "只有铜射流，出自一种打一发就扔的武器。",
    penetrationNote: "静态，0°",
  },
  efp_skeet: {
    name: "爆炸成型弹丸（Skeet）",
    description:
      "铜碟被爆炸压成的弹丸。它和射流不同，飞出几十米仍是完整的一块，所以 Skeet 能在空中朝坦克薄薄的顶部发射它。",
    penetrationNote: "估计值",
  },
  warp_shell: {
    name: "阿库别瑞弹",
    description: "钨弹体里装着电池、延时线和阿库别瑞发生器。飞行两毫秒后，发生器启动。",
  },
  laser_shell: {
    name: "激光弹",
    description: "接在高压上的激光器，光从弹尖射出。让炮弹转起来，光束就会把周围的一切扫个遍。",
  },
  bazooka: {
    name: "巴祖卡 M6A3（金属射流）",
    description: "只有铜射流。这种 2.36 英寸的火箭把聚能装药扛上了步兵的肩膀。",
    penetrationNote: "静态，0°",
  },
  ap_100_br412: {
    name: "100 mm BR-412D（T-55）",
    description: "带一小份装药的被帽弹，在 T-55 用上杆式穿甲弹之前，这是它最好的炮弹。",
    penetrationNote: "1000 m，0°",
  },
  apc_16in_mk8: {
    name: "16英寸 Mk 8 被帽穿甲弹（衣阿华号）",
    description:
      "衣阿华号的主炮发射1.2吨重的炮弹。在海上，弹底引信会等三十分之一秒，让炮弹深入舰体；在这里它动作更快。",
    penetrationNote: "约1公里，表面硬化装甲，美海军公式",
  },
  api_30_pgu14: {
    name: "30毫米 PGU-14/B 穿甲燃烧弹（A-10）",
    description: "轻合金弹体里的贫铀弹芯。A-10的机炮一秒能打出65发。",
    penetrationNote: "600 米，30 度",
  },
  apds_105_l52: {
    name: "105 mm L28A1 脱壳穿甲弹",
    description: "带弹托的钨芯，由百夫长和豹 1 发射。",
    penetrationNote: "1000 m，0°",
  },
  apfsds_105_m735: {
    name: "105 mm M735 尾翼稳定脱壳穿甲弹",
    description: "钢套里的钨：美国陆军的第一种尾翼杆式穿甲弹。",
    penetrationNote: "1000 m，0°",
  },
  apfsds_105_m833: {
    name: "105 mm M833 尾翼稳定脱壳穿甲弹（贫铀）",
    description: "M60 和第一批艾布拉姆斯用的贫铀杆。",
    penetrationNote: "2000 m，0°",
  },
  heat_105_m456: {
    name: "105 mm M456 破甲弹（金属射流）",
    description: "只有铜射流，就是这种坦克炮弹命中那一刻产生的射流。",
    penetrationNote: "静态，0°",
  },
  rpg7: {
    name: "RPG-7 PG-7VL（金属射流）",
    description: "只有铜射流，能打穿半米厚的钢。发射器重 7 kg。",
    penetrationNote: "静态，0°",
  },
  hesh_120_l31: {
    name: "120 mm L31 碎甲弹",
    description: "挑战者的炮弹先把塑性炸药拍扁在装甲板上，再把它引爆。板子外面完好无损，内侧却一块块地飞出来。",
    penetrationNote: "不打洞：从内侧崩落",
  },
  apfsds_120_m829a3: {
    name: "120 mm M829A3（贫铀）",
    description: "艾布拉姆斯的贫铀长杆。钢尖打头阵，好让它闯过爆炸反应装甲。",
    penetrationNote: "2000 m，0°",
  },
  apfsds_120_dm63: {
    name: "120 mm DM63（钨）",
    description: "把豹 2A6 那根加长炮管用到极致的钨杆。",
    penetrationNote: "2000 m，0°",
  },
  apfsds_125_3bm42: {
    name: "125 mm 3BM42 芒果",
    description: "钢套里的两截钨，一前一后。",
    penetrationNote: "2000 m，0°",
  },
  apfsds_125_3bm60: {
    name: "125 mm 3BM60 铅-2",
    description: "T-90 和改进型 T-72 的钨杆。老型号的自动装弹机太短，装不下它。",
    penetrationNote: "2000 m，0°",
  },
  apfsds_125_vacuum: {
    name: "125 mm 3BM70 真空-2（钨）",
    description: "俄罗斯最长的杆式穿甲弹，为阿玛塔的 2A82 炮而造。",
    penetrationNote: "估计值，2000 m",
  },
  apfsds_130_rh: {
    name: "130 mm 莱茵金属（未来火炮）",
    description: "一米长的钨，给一门还在试验的炮用。它的数据都是估计值。",
    penetrationNote: "估计值，2000 m",
  },
  apfsds_140_nato: {
    name: "140 mm 实验型（北约）",
    description: "冷战的最后几年，北约试过 140 mm 的炮，准备对付苏联的下一代坦克。结果坦克没来，炮也没来。",
    penetrationNote: "估计值，2000 m",
  },
  javelin: {
    name: "标枪（串联战斗部射流）",
    description: "只有主射流。爆炸反应装甲已经由前置装药解决了。",
    penetrationNote: "前置装药之后",
  },
  rpg29: {
    name: "RPG-29 吸血鬼 PG-29V（串联射流）",
    description: "只有主射流，紧跟在前置装药的射流后面到达。",
    penetrationNote: "前置装药之后",
  },
  heat_mp_120: {
    name: "120 mm M830 破甲弹（金属射流）",
    description: "只有铜射流，出自一种多用途炮弹：艾布拉姆斯拿它打坦克，也拿它打墙。",
    penetrationNote: "静态，0°",
  },
  apfsds_30_mk258: {
    name: "30 mm Mk258 尾翼稳定脱壳穿甲弹",
    description: "和坦克炮用的一样是钨杆，不过是给机关炮的，一秒能打好几发。",
    penetrationNote: "1000 m，0°",
  },
  apds_25_m791: {
    name: "25 mm M791 脱壳穿甲弹（布雷德利）",
    description: "带弹托的钨芯，布雷德利用它来打别的轻装甲。",
    penetrationNote: "1000 m，0°",
  },
  slug_12ga: {
    name: "12 号独头弹",
    description: "一整颗铅弹，代替一把弹丸。空心的底部让重心靠前，所以它飞得直。",
  },
  buckshot_00: {
    name: "12号霰弹 00号鹿弹",
    description: "九颗铅丸，抱成一团离开枪管。",
  },
  buckshot: {
    name: "8.4 mm 铅丸",
    description: "一发鹿弹里九颗铅丸中的一颗。",
  },
  musket: {
    name: "滑膛枪铅弹",
    description: "软铅弹丸。",
  },
  cannonball: {
    name: "锻铁实心炮弹",
    description: "锻铁，不装炸药：它干的活，全凭分量。",
  },
  ball_bearing: {
    name: "10 mm 轴承钢珠",
    description: "4 g 重的硬钢珠。",
  },
  steel_ball_20: {
    name: "20 mm 钢珠",
    description: "33 g 重的硬钢珠。拿它来试电路。",
  },
  railgun: {
    name: "轨道炮弹丸",
    description: "2.5 km/s 的钨圆柱，什么火药都给不了它这个速度。",
  },
  neutronium_slug: {
    name: "中子态物质弹",
    description: "中子星物质做的杆。它什么都打得穿，而且几乎不减速。",
  },
  antimatter_shell: {
    name: "反物质弹",
    description: "稳定器外壳里的反物质。一旦出来，碰到什么就和什么一同湮灭。",
  },
  strange_shell: {
    name: "奇异物质弹",
    description: "稳定器外壳里的奇异物质。外壳一破，别的物质也跟着变得奇异。",
  },
  acid_pour: {
    name: "一股超强酸",
    description: "从上方落到目标上，一路往下腐蚀。",
  },
  acid_trickle: {
    name: "一缕超强酸",
    description: "同样的酸流，只是更细。",
  },
  acid_shell: {
    name: "超强酸弹",
    description: "稳定器外壳里的超强酸，稳定器是它唯一肯放过的物质。",
  },
  degenerate_slug: {
    name: "简并态物质弹",
    description: "碰到什么就毁掉什么，自己也随之慢下来。",
  },
  meteor: {
    name: "石陨石",
    description: "4 km/s 的花岗岩。到了这个速度，是不是石头已经无关紧要。",
  },
  arrow: {
    name: "钢头弩箭",
    description: "橡木箭杆，钢箭头，用弩射出。",
  },
  he_shell: {
    name: "30 mm 高爆弹",
    description: "机关炮弹：薄钢弹体里塞满炸药，一道铜弹带，加上一碰到东西就起爆的弹头引信。",
  },
  he_shell_105: {
    name: "105 mm 高爆弹",
    description: "坦克炮或野战炮用的高爆弹。弹头引信后面的传爆药保证整份装药全部起爆。",
  },
  he_155_m107: {
    name: "155毫米 M107 高爆弹",
    description: "几十年来西方榴弹炮的制式炮弹：钢弹体里装满TNT。它会炸成约两千块破片。",
  },
  he_125_3of26: {
    name: "125毫米 3OF26 杀伤爆破弹",
    description: "T-72滑膛炮用的高爆弹。没有膛线让它旋转，就得靠尾翼才能弹尖朝前飞。",
  },
  mortar_81_m821: {
    name: "81毫米 M821 迫击炮弹",
    description:
      "带尾翼的炮弹，从炮口丢进去，再以最高每秒250米的速度飞出来。它落得很陡，能落到墙后，也能落进壕沟，着地时由弹头引信引爆。",
  },
  grenade_f1: {
    name: "F-1 手榴弹",
    description: "带刻槽的铸铁壳里装着TNT。真正的引信要烧三四秒；这一枚碰上东西就炸。",
  },
  gustav_800: {
    name: "古斯塔夫巨炮 800毫米 混凝土穿甲弹",
    description: "七吨重，专打要塞，弹底引信会等炮弹钻到里面再起爆。1942年，发射它的铁道炮在塞瓦斯托波尔打了48发。",
    penetrationNote: "钢；或7米钢筋混凝土",
  },
  gustav_800_he: {
    name: "古斯塔夫巨炮 800毫米 高爆弹",
    description: "同一门炮的轻型炮弹，4.8吨。它装的炸药多得多，在表面炸开。",
  },
  gustav_800_wc: {
    name: "古斯塔夫巨炮 800毫米 碳化钨穿甲弹（实验型）",
    description: "从未造出来：轻合金弹壳里一根实心碳化钨弹芯，配同一门炮。里面没有装药，也没人觉得缺了什么。",
  },
  moab: {
    name: "GBU-43/B 大型空爆炸弹（MOAB）",
    description: "“炸弹之母”：薄铝壳里装着八吨半炸药，靠格栅尾翼控制方向。它在战争中只投过一次，是2017年在阿富汗。",
  },
  foab: {
    name: "ATBIP“炸弹之父”（FOAB）",
    description: "“炸弹之父”，由图-160挂着降落伞投下。它是温压弹：一份装药先把燃料撒开，整团云雾再一下子烧起来。",
  },
  hammer: {
    name: "大锤",
    description: "钢锤头，橡木柄，速度 20 m/s。无需执照。",
  },
  panzerfaust_full: {
    name: "铁拳 60（整发）",
    description:
      "木尾杆上顶着一个大战斗部，以 45 m/s 从一根用完就扔的管子里抛出去。命中时，模拟会引爆装药，铜药型罩随即变成射流。",
    penetrationNote: "静态，0°",
  },
  bazooka_full: {
    name: "巴祖卡 M6A3（整枚火箭）",
    description: "美国步兵的 2.36 英寸火箭，扛在肩上以 81 m/s 发射。命中时，模拟会引爆装药，铜药型罩随即变成射流。",
    penetrationNote: "静态，0°",
  },
  heat_105_m456_full: {
    name: "105 mm M456 破甲弹（整发炮弹）",
    description: "105 mm 坦克炮用的尾翼弹，以 1173 m/s 离开炮口。命中时，模拟会引爆装药，铜药型罩随即变成射流。",
    penetrationNote: "静态，0°",
  },
  rpg7_full: {
    name: "RPG-7 PG-7VL（整枚火箭弹）",
    description:
      "以 115 m/s 离开发射器的火箭弹；实战中，接下来由火箭发动机接手。命中时，模拟会引爆装药，铜药型罩随即变成射流。",
    penetrationNote: "静态，0°",
  },
  rpg29_full: {
    name: "RPG-29 吸血鬼 PG-29V（整枚火箭弹）",
    description: "对付爆炸反应装甲的火箭弹，头部有一份 40 mm 的前置装药。前置装药先开路，片刻之后，主装药再打出射流。",
    penetrationNote: "静态，0°",
  },
  javelin_full: {
    name: "标枪（整枚导弹）",
    description:
      "制导导弹，实战中会先爬升，再落到坦克顶上，头部有一份 45 mm 的前置装药。前置装药先开路，片刻之后，主装药再打出射流。",
    penetrationNote: "前置装药之后",
  },
  heat_mp_120_full: {
    name: "120 mm M830 破甲弹（整发炮弹）",
    description:
      "艾布拉姆斯的尾翼弹，以 1140 m/s 发射，专打用不着杆式穿甲弹的目标：轻装甲、碉堡、墙壁。命中时，模拟会引爆装药，铜药型罩随即变成射流。",
    penetrationNote: "静态，0°",
  },
  dart_pu: {
    name: "钚杆",
    description: "一根钚做的杆。撞击把它压紧，链式反应随即开始。",
  },
  slug_u235: {
    name: "半个临界质量（铀）",
    description: "链式反应所需的一半，外面包着一层铍。拿两个对着打。",
  },
  missile_aim9: {
    name: "AIM-9 响尾蛇",
    description: "追着热源飞的导弹，1956 年起服役。头部的接近传感器在快要命中时引爆战斗部。",
  },
  missile_aim120: {
    name: "AIM-120 AMRAAM",
    description: "自带雷达的空空导弹，飞行员打完就可以掉头。1991 年起服役，装有近炸引信。",
  },
  missile_48n6: {
    name: "S-400 48N6 导弹",
    description: "七米半长，1.8 吨重，从 S-400 的发射车上垂直发射。近炸引信让装满破片的战斗部在飞机旁边炸开。",
  },
};
