// The names and descriptions of the materials in Portuguese.

import type { ContentTranslation } from "../../tables";
import type { MaterialId } from "../en/articles";

/**
 * Maps each material id to its Portuguese name and, where there is more to tell, a description;
 * plain materials such as steel_mild carry a name alone. The Record over MaterialId, a type taken
 * from the English articles, makes the compiler reject a missing or unknown id, so a new material
 * needs its entry here too. Figures inside the prose are plain text that nothing computes, so they
 * must be kept in step by hand. Some lean on another entry: mica's 120 kV per millimetre is called
 * four times the 30 kV of pvc, and fuze_heavy's 5 m/s a quarter of fuze_inertia's 20 m/s.
 */
export const MATERIAL_TEXTS_PT: Readonly<Record<MaterialId, ContentTranslation>> = {
  // Metals
  steel_mild: { name: "Aço doce (A36)" },
  steel_rha: { name: "Aço RHA (blindagem laminada)" },
  steel_hha: { name: "Aço endurecido (HHA)" },
  steel_cast: { name: "Aço fundido (torre)" },
  steel_304: { name: "Aço inoxidável 304" },
  al_5083: { name: "Alumínio 5083 (blindagem)" },
  al_6061: { name: "Alumínio 6061-T6" },
  titanium: { name: "Titânio Ti-6Al-4V" },
  copper: { name: "Cobre" },
  brass: { name: "Latão" },
  lead: { name: "Chumbo" },
  tungsten: { name: "Tungstênio (liga pesada)" },
  du: { name: "Urânio empobrecido" },
  cast_iron: { name: "Ferro fundido" },
  magnesium: { name: "Magnésio" },
  al_7075: { name: "Alumínio 7075-T6" },
  steel_maraging: { name: "Aço maraging (grau 350)" },
  tantalum: { name: "Tântalo" },

  // Ceramics, stone and ground
  glass: { name: "Vidro (sodo-cálcico)" },
  alumina: { name: "Alumina (Al₂O₃)" },
  sic: { name: "Carbeto de silício" },
  b4c: { name: "Carbeto de boro" },
  concrete: { name: "Concreto" },
  brick: { name: "Tijolo" },
  granite: { name: "Granito" },
  ice: { name: "Gelo" },
  sand: { name: "Areia" },
  soil: { name: "Solo / argila" },
  wc: { name: "Carbeto de tungstênio" },
  zirconia: { name: "Zircônia (Y-TZP)" },
  concrete_hs: { name: "Concreto de alta resistência" },
  sandstone: { name: "Arenito" },
  gypsum: { name: "Gesso acartonado (drywall)" },
  asphalt: { name: "Asfalto" },

  // Plastics, fibres and wood
  polycarbonate: { name: "Policarbonato" },
  aramid: { name: "Aramida (Kevlar)" },
  uhmwpe: { name: "UHMWPE (Dyneema)" },
  fiberglass: { name: "Fibra de vidro" },
  rubber: { name: "Borracha" },
  foam_pu: { name: "Espuma de poliuretano" },
  wood_oak: { name: "Madeira (carvalho)" },
  wood_pine: { name: "Madeira (pinho)" },

  // The body
  gelatin: { name: "Gelatina balística" },
  skin: { name: "Pele" },
  fat: { name: "Gordura" },
  muscle: { name: "Músculo" },
  organ: { name: "Vísceras" },
  lung: { name: "Pulmão" },
  brain: { name: "Encéfalo" },
  bone: { name: "Osso cortical" },
  cartilage: { name: "Cartilagem" },
  heart: { name: "Miocárdio" },
  cerebellum: { name: "Cerebelo" },
  liver: { name: "Fígado" },
  spleen: { name: "Baço" },
  stomach: { name: "Estômago" },
  kidney: { name: "Rim" },
  intestine: { name: "Intestino" },
  colon: { name: "Intestino grosso" },

  // Liquids
  blood: { name: "Sangue" },
  water: { name: "Água" },
  diesel: { name: "Diesel" },
  gasoline: { name: "Gasolina" },
  oil_hydraulic: { name: "Óleo hidráulico" },
  mercury: { name: "Mercúrio" },

  // Explosives and propellants
  tnt: { name: "TNT" },
  comp_b: { name: "Composição B" },
  c4: { name: "Explosivo plástico (C-4)" },
  era_explosive: { name: "Explosivo de ERA" },
  hesh_filler: { name: "Explosivo de HESH" },
  propellant: { name: "Propelente (nitrocelulose)" },
  black_powder: { name: "Pólvora negra" },
  primer_poly: {
    name: "Iniciador polimérico",
    description:
      "Um polímero sensível: ~80 °C ou uma pancada de ~8 m/s bastam para dispará-lo. Tem pouca energia própria, mas detona o explosivo em que encosta quando só o impacto não daria conta.",
  },
  rdx: { name: "RDX (hexogênio)" },
  petn: { name: "PETN (cordel detonante)" },
  anfo: { name: "ANFO (nitrato de amônio e óleo)" },
  thermite: { name: "Termita" },

  // Nuclear
  u235: {
    name: "Urânio-235 (enriquecido)",
    description:
      "O metal físsil dos reatores e das bombas tipo canhão. Parado, um bloco apenas pipoca: o que inicia a cadeia são nêutrons quentes, ou espremê-lo até ficar 1,4 vez mais denso. Abaixo do tamanho crítico, a cadeia se apaga.",
  },
  pu239: {
    name: "Plutônio-239 (fase δ)",
    description:
      "O primo afoito do urânio: em repouso pipoca muito mais e, espremido até ficar 1,3 vez mais denso, explode. Um pedaço menor já basta para ficar crítico.",
  },
  beryllium: {
    name: "Berílio (refletor)",
    description:
      "Um metal leve e rígido que devolve os nêutrons. Com uma casca dele em volta, o núcleo pode ser menor e ainda assim ficar crítico.",
  },
  neutron_initiator: {
    name: "Iniciador de nêutrons",
    description:
      "Uma fonte que solta nêutrons o tempo todo, sem precisar de pancada. Ponha-a no meio do núcleo, por favor, que é onde a cadeia deve começar.",
  },

  // Circuit parts
  wire_red: {
    name: "Fio vermelho",
    description:
      "Fio isolado do primeiro canal: só se liga a fio vermelho, terminais de solda e peças elétricas. Acima de 150 °C o isolamento some, e ele passa a se ligar também a metal nu.",
  },
  wire_blue: {
    name: "Fio azul",
    description:
      "Fio isolado do segundo canal. Vermelho e azul se cruzam sem se tocar, e assim dois circuitos cabem no mesmo desenho. Seu isolamento também aguenta até 150 °C.",
  },
  terminal: {
    name: "Terminal de solda",
    description:
      "Uma gota de solda que liga fio isolado a metal nu. Ponha um onde o circuito deva continuar por uma chapa ou por um casco.",
  },
  pvc: {
    name: "Isolante de PVC",
    description: "O plástico em volta de todo fio doméstico. Segura 30 kV por milímetro e amolece perto dos 200 °C.",
  },
  mica: {
    name: "Mica",
    description:
      "Um mineral que se abre em folhas finas. Isola até 1280 °C e segura 120 kV por milímetro, quatro vezes o que o PVC aguenta.",
  },
  fuse_link: {
    name: "Fusível",
    description:
      "Um elo fino de estanho que conduz até a corrente esquentá-lo a 225 °C. Aí ele queima, e o circuito fica aberto.",
  },
  battery: {
    name: "Bateria",
    description:
      "Uma fonte de 12 V: quanto maior o desenho, mais corrente ela fornece. Quebrada, entra em curto, esquenta e queima.",
  },
  capacitor: {
    name: "Capacitor",
    description: "Começa carregado com 400 V e devolve tudo de uma vez. Use-o onde uma bateria é lenta demais.",
  },
  hv_generator: {
    name: "Gerador de alta tensão",
    description:
      "Produz 20 kV com uma corrente minúscula. Deixe um vão no fio: a faísca salta uns 6 mm de ar e acende combustível.",
  },
  piezo: {
    name: "Cristal piezoelétrico",
    description:
      "Esmagado, este cristal gera sozinho um pulso de 30 mJ. Ligue-o direto num detonador: não precisa de bateria.",
  },
  pressure_switch: {
    name: "Placa de pressão",
    description:
      "Fecha quando é espremida em 1%, e fica fechada. Ponha-a onde o peso ou a pancada vai cair. Precisa de uma fonte de energia.",
  },
  tripwire: {
    name: "Arame de tropeço",
    description:
      "Um arame fino que fecha o circuito ao se romper, e o circuito fica fechado. Estique-o atravessado no caminho. Precisa de uma fonte de energia.",
  },
  contact_switch: {
    name: "Interruptor de contato",
    description: "Fecha com um toque, por mais leve que seja, e fica fechado. Precisa de uma fonte de energia.",
  },
  thermal_switch: {
    name: "Termostato",
    description: "Fecha a 70 °C e fica fechado, mesmo depois de esfriar. Precisa de uma fonte de energia.",
  },
  inertia_switch: {
    name: "Sensor de impacto",
    description:
      "Fecha com um tranco de 5 m/s, e fica fechado. Um empurrão lento o deixa aberto. Precisa de uma fonte de energia.",
  },
  proximity_sensor: {
    name: "Sensor de proximidade",
    description:
      "Fica fechado enquanto houver algo a menos de 3 cm. Não enxerga o corpo em que está embutido. Precisa de uma fonte de energia.",
  },
  magnetic_sensor: {
    name: "Sensor magnético",
    description:
      "Fica fechado enquanto houver aço, ou um eletroímã energizado, a menos de oito centímetros. Precisa de uma fonte de energia.",
  },
  photocell: {
    name: "Fotocélula",
    description:
      "Fica fechada enquanto houver uma lâmpada, um fogo ou metal em brasa a menos de 30 cm. Precisa de uma fonte de energia.",
  },
  neutron_detector: {
    name: "Detector de nêutrons",
    description:
      "Fica fechado enquanto uns vinte nêutrons por milissegundo passarem por ele. Precisa de uma fonte de energia.",
  },
  delay_line: {
    name: "Linha de retardo",
    description:
      "Leva o sinal a 25 milímetros por milissegundo: quanto mais comprido o desenho, mais tarde o sinal chega. Puxe vários trechos da mesma chave para disparar as cargas uma depois da outra.",
  },
  radio_rx: {
    name: "Receptor de rádio",
    description:
      "Fecha quando um transmissor é energizado ou quando você aperta o botão ⚡, e depois abre de novo. Precisa de uma fonte de energia.",
  },
  radio_tx: {
    name: "Transmissor de rádio",
    description: "Enquanto estiver energizado, fecha todos os receptores da cena. Dê a ele pelo menos 1 W.",
  },
  detonator: {
    name: "Detonador elétrico",
    description:
      "Um pulso de 3 mJ o dispara, e ele detona o explosivo em que encosta. Ponha uma chave entre ele e a bateria.",
  },
  ebw_detonator: {
    name: "Detonador EBW",
    description:
      "Um detonador de fio explosivo, que só dispara quando 20 kW chegam de uma vez. Alimente-o com um capacitor, nunca com uma bateria.",
  },
  igniter: {
    name: "Ignitor elétrico",
    description:
      "Com um pulso de 2 mJ ele se inflama e acende o combustível em que encosta. Desenhe-o contra o tanque ou dentro dele.",
  },
  heater: {
    name: "Aquecedor de nicromo",
    description:
      "Uma liga resistiva que fica em brasa com a corrente. Acende combustível, fecha um termostato e derrete a 1400 °C.",
  },
  lamp: {
    name: "Lâmpada",
    description: "Brilha com a corrente e chega ao brilho máximo com 10 W. Uma vez quebrada, fica apagada.",
  },
  electromagnet: {
    name: "Eletroímã",
    description:
      "Puxa aço enquanto a corrente passa, e é puxado de volta com a mesma força. Prenda-o bem, ou é ele que vai até o aço.",
  },
  ground: {
    name: "Aterramento",
    description:
      "Um caminho para a terra que põe em curto-circuito qualquer circuito que encoste nele. Mantenha-o longe dos circuitos de que você ainda precisa.",
  },
  impact_initiator: {
    name: "Iniciador de impacto",
    description:
      "Calado até ser esmagado a 60 m/s. Aí fala uma vez só: uma rajada de nêutrons quentes por 0,2 ms. Ponha-o onde os pedaços do núcleo vão se encontrar.",
  },
  fuze_inertia: {
    name: "Espoleta de inércia",
    description:
      "Dispara com um tranco de 20 m/s, não com um empurrão lento. Encoste-a na carga ou no retardo pirotécnico que ela deve acionar.",
  },
  delay_pellet: {
    name: "Retardo pirotécnico",
    description:
      "Queima da espoleta até a carga a 40 mm por milissegundo. O comprimento é o retardo: desenhado mais longo, deixa a granada entrar mais fundo antes de explodir.",
  },
  fuze_heavy: {
    name: "Espoleta de granada pesada",
    description:
      "A espoleta das granadas de várias toneladas, que freiam devagar até no concreto. Dispara com um tranco de 5 m/s, um quarto do que a espoleta de inércia comum exige.",
  },
  explosive_d: {
    name: "Explosivo D (picrato de amônio)",
    description:
      "O recheio das granadas perfurantes, porque sobrevive à pancada na blindagem. Precisa de uma espoleta, ou de 300 °C por algum tempo.",
  },
  manual_switch: {
    name: "Acionador manual",
    description: "Fecha quando você aperta o botão ⚡, e fica fechado. Ponha-o entre a bateria e a carga.",
  },

  // Machines and matter that no laboratory has, and special materials
  bh_generator: {
    name: "Gerador de buraco negro",
    description:
      "Com a energia de uma bateria, abre um buraco negro do tamanho do desenho. Dois deles giram um em volta do outro e se fundem.",
  },
  neutronium: {
    name: "Neutrônio",
    description:
      "A matéria das estrelas de nêutrons. Destrói tudo em que bate, quase sem frear, e sua gravidade puxa os destroços. Rasga até um campo de força.",
  },
  degenerate_matter: {
    name: "Matéria degenerada",
    description:
      "A matéria das anãs brancas, um neutrônio mais fraco. Perde velocidade à medida que destrói, e abaixo de 20 m/s só encosta.",
  },
  laser_generator: {
    name: "Gerador de laser",
    description:
      "Corta com um feixe que é vermelho na bateria, e azul e muito mais forte em alta tensão. O vidro o deixa passar, um campo de força o detém. Dispara pelo lado oposto ao fio.",
  },
  plasma_generator: {
    name: "Gerador de plasma",
    description:
      "Dispara um pulso por simulação, a 1,2 km/s. O plasma queima, empurra e derrete o que encontra. Dispara pelo lado oposto ao fio.",
  },
  gamma_generator: {
    name: "Gerador de raios gama",
    description:
      "Emite um cone de raios que esquenta, rompe ligações, detona explosivos e acorda metal físsil. O chumbo faz sombra nele. Dispara pelo lado oposto ao fio.",
  },
  antimatter: {
    name: "Antimatéria",
    description:
      "Se aniquila com o que encosta nela, e o primeiro toque dispara o pedaço inteiro. Guarde-a dentro de um estabilizador elementar.",
  },
  elemental_stabilizer: {
    name: "Estabilizador elementar",
    description:
      "O recipiente para antimatéria, matéria estranha e hiper-ácido. É quebradiço: desenhe-o em volta deles, e rache-o para soltá-los.",
  },
  hyper_acid: {
    name: "Hiper-ácido",
    description:
      "Corrói tudo em que encosta, cada gota umas seis vezes o próprio volume. Só o estabilizador elementar o segura.",
  },
  corroded_metal: {
    name: "Metal corroído",
    description: "O que o hiper-ácido deixa do metal: uma crosta marrom que se esfarela na próxima pancada.",
  },
  necrotic_tissue: {
    name: "Tecido necrosado",
    description: "O que o hiper-ácido deixa do tecido vivo: matéria morta que mal se mantém inteira.",
  },
  field_generator: {
    name: "Gerador de campo de força",
    description:
      "Mantém uma bolha em volta de si enquanto estiver energizado. Só neutrônio, um buraco negro ou uma granada Alcubierre rasgam a bolha, e aí de vez.",
  },
  fusion_core: {
    name: "Núcleo de fusão",
    description:
      "Acende com energia elétrica, com uma bola de fogo nuclear ou com uma explosão de antimatéria. Sua bola de fogo é maior e mais quente que a da antimatéria.",
  },
  vacuum_generator: {
    name: "Gerador de falso vácuo",
    description: "Uma vez energizado, abre uma bolha que cresce até engolir a cena. Nada a detém.",
  },
  warp_generator: {
    name: "Gerador Alcubierre",
    description:
      "Acelera até trinta quilômetros por segundo o corpo em que está desenhado. A bolha de dobra entra em colapso quando o corpo é freado.",
  },
  strange_matter: {
    name: "Matéria estranha",
    description:
      "Transforma o que toca em mais dela mesma, mas poupa circuitos e outras matérias exóticas. Só o estabilizador elementar a segura.",
  },
  gold: {
    name: "Ouro",
    description: "Um metal macio e muito pesado, que amassa e estica em vez de rachar. Conduz eletricidade muito bem.",
  },
  diamond: {
    name: "Diamante",
    description:
      "O material mais duro que existe, e quebradiço: uma pancada forte o estilhaça. Queima acima de 750 °C.",
  },
  napalm: {
    name: "Napalm",
    description: "Gasolina engrossada, que gruda no que toca e escorre devagar. Acende a 200 °C e queima por 12 s.",
  },
  varnium: {
    name: "Varnium",
    description:
      "Um metal inventado, pesado e muito mais forte que qualquer metal real. Uma placa de varnium entorta bastante antes de rasgar.",
  },
  kinetium: {
    name: "Kinetium",
    description:
      "Um metal inventado. O Kinetium absorve pancadas e as devolve num só pulso, um instante depois da última.",
  },
  aegis_metal: {
    name: "Vibralloy",
    description: "Um metal inventado, leve como o titânio, que engole o choque do impacto. Use-o em escudos e cascos.",
  },
  bedrock: {
    name: "Bedrock",
    description:
      "Nada o quebra, move ou derrete, embora um buraco negro o engula. Construa com ele pisos, paredes e armações.",
  },
};
