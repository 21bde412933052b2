// The names and descriptions of the materials in Spanish.

import type { ContentTranslation } from "../../tables";
import type { MaterialId } from "../en/articles";

/**
 * Maps each material id to its Spanish name and, for some, a description. Record over MaterialId,
 * a type taken from the English articles module, makes a missing or unknown id a compile error, so
 * a new id there needs an entry here. Readonly blocks reassigning entries at compile time only.
 * Figures in the descriptions are plain text, not computed, and some depend on one another:
 * fuze_heavy calls its 5 m/s a quarter of the 20 m/s given under fuze_inertia, and mica's 120 kV
 * is four times pvc's 30 kV, so change such pairs together.
 */
export const MATERIAL_TEXTS_ES: Readonly<Record<MaterialId, ContentTranslation>> = {
  // Metals
  steel_mild: { name: "Acero dulce (A36)" },
  steel_rha: { name: "Acero RHA (blindaje laminado homogéneo)" },
  steel_hha: { name: "Acero de alta dureza (HHA)" },
  steel_cast: { name: "Acero fundido (torreta)" },
  steel_304: { name: "Acero inoxidable 304" },
  al_5083: { name: "Aluminio 5083 (blindaje)" },
  al_6061: { name: "Aluminio 6061-T6" },
  titanium: { name: "Titanio Ti-6Al-4V" },
  copper: { name: "Cobre" },
  brass: { name: "Latón" },
  lead: { name: "Plomo" },
  tungsten: { name: "Tungsteno (aleación pesada)" },
  du: { name: "Uranio empobrecido" },
  cast_iron: { name: "Hierro fundido" },
  magnesium: { name: "Magnesio" },
  al_7075: { name: "Aluminio 7075-T6" },
  steel_maraging: { name: "Acero maraging (grado 350)" },
  tantalum: { name: "Tantalio" },

  // Ceramics, stone and ground
  glass: { name: "Vidrio (sodocálcico)" },
  alumina: { name: "Alúmina (Al₂O₃)" },
  sic: { name: "Carburo de silicio" },
  b4c: { name: "Carburo de boro" },
  concrete: { name: "Hormigón" },
  brick: { name: "Ladrillo" },
  granite: { name: "Granito" },
  ice: { name: "Hielo" },
  sand: { name: "Arena" },
  soil: { name: "Tierra / arcilla" },
  wc: { name: "Carburo de tungsteno" },
  zirconia: { name: "Circonia (Y-TZP)" },
  concrete_hs: { name: "Hormigón de alta resistencia" },
  sandstone: { name: "Arenisca" },
  gypsum: { name: "Panel de yeso (cartón yeso)" },
  asphalt: { name: "Asfalto" },

  // Plastics and fibres
  polycarbonate: { name: "Policarbonato" },
  aramid: { name: "Aramida (Kevlar)" },
  uhmwpe: { name: "UHMWPE (Dyneema)" },
  fiberglass: { name: "Fibra de vidrio" },
  rubber: { name: "Caucho" },
  foam_pu: { name: "Espuma de poliuretano" },

  // Wood and flesh
  wood_oak: { name: "Madera (roble)" },
  wood_pine: { name: "Madera (pino)" },
  gelatin: { name: "Gelatina balística" },
  skin: { name: "Piel" },
  fat: { name: "Grasa" },
  muscle: { name: "Músculo" },
  organ: { name: "Vísceras" },
  lung: { name: "Pulmón" },
  brain: { name: "Cerebro" },
  bone: { name: "Hueso cortical" },
  cartilage: { name: "Cartílago" },
  heart: { name: "Miocardio" },
  cerebellum: { name: "Cerebelo" },
  liver: { name: "Hígado" },
  spleen: { name: "Bazo" },
  stomach: { name: "Estómago" },
  kidney: { name: "Riñón" },
  intestine: { name: "Intestino" },
  colon: { name: "Intestino grueso" },

  // Liquids
  blood: { name: "Sangre" },
  water: { name: "Agua" },
  diesel: { name: "Diésel" },
  gasoline: { name: "Gasolina" },
  oil_hydraulic: { name: "Aceite hidráulico" },
  mercury: { name: "Mercurio" },

  // Explosives
  tnt: { name: "TNT" },
  comp_b: { name: "Composición B" },
  c4: { name: "Explosivo plástico (C-4)" },
  era_explosive: { name: "Explosivo de ERA (blindaje reactivo)" },
  hesh_filler: { name: "Relleno de HESH" },
  propellant: { name: "Propelente (nitrocelulosa)" },
  black_powder: { name: "Pólvora negra" },
  primer_poly: {
    name: "Iniciador polimérico",
    description:
      "Un polímero muy sensible: lo disparan ~80 °C o un golpe de unos 8 m/s. Tiene poca energía propia, pero hace estallar el explosivo que toca allí donde el impacto solo no alcanza.",
  },
  rdx: { name: "RDX" },
  petn: { name: "PETN (cordón detonante)" },
  anfo: { name: "ANFO" },
  thermite: { name: "Termita" },

  // Nuclear
  u235: {
    name: "Uranio-235 (enriquecido)",
    description:
      "El metal fisible de los reactores y de las bombas de tipo cañón. Un bloque en reposo solo chisporrotea: la cadena arranca con neutrones calientes, o al comprimirlo hasta que sea 1,4 veces más denso. Por debajo del tamaño crítico, la cadena se apaga.",
  },
  pu239: {
    name: "Plutonio-239 (fase δ)",
    description:
      "El primo impaciente del uranio: en reposo chisporrotea mucho más, y comprimido hasta ser 1,3 veces más denso, estalla. Le basta un trozo más pequeño para llegar a crítico.",
  },
  beryllium: {
    name: "Berilio (reflector)",
    description:
      "Un metal ligero y rígido que devuelve los neutrones. Envuelve un núcleo con él, y el núcleo podrá ser más pequeño y llegar igual a crítico.",
  },
  neutron_initiator: {
    name: "Iniciador de neutrones",
    description:
      "Una fuente que emite neutrones todo el tiempo, sin que nadie la golpee. Ponla, por favor, en el centro del núcleo, donde debe empezar la cadena.",
  },

  // Circuits
  wire_red: {
    name: "Cable rojo",
    description:
      "Cable aislado del primer canal: solo se une a cable rojo, a terminales de soldadura y a piezas eléctricas. Por encima de 150 °C pierde el aislamiento y se une también al metal desnudo.",
  },
  wire_blue: {
    name: "Cable azul",
    description:
      "Cable aislado del segundo canal. El rojo y el azul se cruzan sin tocarse, así que dos circuitos pueden compartir un dibujo. Su aislamiento también aguanta hasta 150 °C.",
  },
  terminal: {
    name: "Terminal de soldadura",
    description:
      "Una gota de soldadura que une el cable aislado al metal desnudo. Pon una donde el circuito deba seguir por una placa o un casco.",
  },
  pvc: {
    name: "Aislante de PVC",
    description:
      "El plástico que recubre los cables de toda casa. Detiene 30 kV por milímetro y se ablanda a unos 200 °C.",
  },
  mica: {
    name: "Mica",
    description:
      "Un mineral que se abre en láminas finas. Aísla hasta 1280 °C y detiene 120 kV por milímetro, cuatro veces lo que el PVC.",
  },
  fuse_link: {
    name: "Fusible",
    description:
      "Una tira fina de estaño que conduce hasta que la corriente la calienta a 225 °C. Entonces se quema, y el circuito queda abierto.",
  },
  battery: {
    name: "Batería",
    description:
      "Una fuente de 12 V: cuanto más grande la dibujes, más corriente da. Rota, hace cortocircuito, se calienta y arde.",
  },
  capacitor: {
    name: "Capacitor",
    description: "Empieza cargado a 400 V y lo devuelve todo de golpe. Úsalo donde una batería es demasiado lenta.",
  },
  hv_generator: {
    name: "Generador de alta tensión",
    description:
      "Produce 20 kV con una corriente mínima. Deja un hueco en el cable, y la chispa salta unos 6 mm de aire y enciende el combustible.",
  },
  piezo: {
    name: "Cristal piezoeléctrico",
    description:
      "Al aplastarlo, este cristal produce su propio pulso de 30 mJ. Conéctalo directo a un detonador: no hace falta batería.",
  },
  pressure_switch: {
    name: "Placa de presión",
    description:
      "Se cierra cuando la comprimen un 1%, y queda cerrada. Ponla donde vaya a caer el peso o el golpe. Necesita una fuente de energía.",
  },
  tripwire: {
    name: "Cable trampa",
    description:
      "Un cable fino que cierra el circuito al romperse, y el circuito queda cerrado. Tiéndelo de lado a lado del camino. Necesita una fuente de energía.",
  },
  contact_switch: {
    name: "Interruptor de contacto",
    description: "Se cierra al primer toque, por leve que sea, y queda cerrado. Necesita una fuente de energía.",
  },
  thermal_switch: {
    name: "Termostato",
    description: "Se cierra a 70 °C y queda cerrado, aun después de enfriarse. Necesita una fuente de energía.",
  },
  inertia_switch: {
    name: "Sensor de impacto",
    description:
      "Se cierra con una sacudida de 5 m/s, y queda cerrado. Un empujón lento lo deja abierto. Necesita una fuente de energía.",
  },
  proximity_sensor: {
    name: "Sensor de proximidad",
    description:
      "Está cerrado mientras haya algo a menos de 3 cm. No ve el cuerpo en el que está montado. Necesita una fuente de energía.",
  },
  magnetic_sensor: {
    name: "Sensor magnético",
    description:
      "Está cerrado mientras haya acero o un electroimán con corriente a menos de ocho centímetros. Necesita una fuente de energía.",
  },
  photocell: {
    name: "Fotocelda",
    description:
      "Está cerrada mientras haya una lámpara, un fuego o metal al rojo a menos de 30 cm. Necesita una fuente de energía.",
  },
  neutron_detector: {
    name: "Detector de neutrones",
    description:
      "Está cerrado mientras lo atraviesen unos veinte neutrones por milisegundo. Necesita una fuente de energía.",
  },
  delay_line: {
    name: "Línea de retardo",
    description:
      "Lleva la señal a 25 milímetros por milisegundo: cuanto más larga la dibujes, más tarde llega. Tiende varias de distinto largo desde un mismo interruptor, y las cargas estallarán una tras otra.",
  },
  radio_rx: {
    name: "Receptor de radio",
    description:
      "Se cierra cuando un transmisor recibe energía o cuando pulsas el botón ⚡, y después se vuelve a abrir. Necesita una fuente de energía.",
  },
  radio_tx: {
    name: "Transmisor de radio",
    description: "Cierra todos los receptores de la escena mientras recibe energía. Dale al menos 1 W.",
  },
  detonator: {
    name: "Detonador eléctrico",
    description:
      "Se dispara con un pulso de 3 mJ y hace estallar el explosivo que toca. Pon un interruptor entre él y la batería.",
  },
  ebw_detonator: {
    name: "Detonador EBW",
    description:
      "Un detonador de hilo explosivo, que solo se dispara cuando le llegan 20 kW de golpe. Aliméntalo con un capacitor, nunca con una batería.",
  },
  igniter: {
    name: "Ignitor eléctrico",
    description:
      "Con un pulso de 2 mJ se inflama y enciende el combustible que toca. Dibújalo pegado al tanque o dentro de él.",
  },
  heater: {
    name: "Calentador de nicromo",
    description:
      "Una aleación resistiva que se pone al rojo con la corriente. Enciende combustible y cierra un termostato, y se funde a 1400 °C.",
  },
  lamp: {
    name: "Lámpara",
    description: "Brilla con la corriente y alcanza todo su brillo con 10 W. Una vez rota, queda apagada.",
  },
  electromagnet: {
    name: "Electroimán",
    description:
      "Atrae el acero mientras pasa la corriente, y el acero lo atrae a él con la misma fuerza. Fíjalo bien, o será él quien vaya hacia el acero.",
  },
  ground: {
    name: "Tierra",
    description:
      "Una conexión a tierra que pone en cortocircuito todo circuito que la toca. Mantenla lejos de los circuitos que todavía necesites.",
  },
  impact_initiator: {
    name: "Iniciador de impacto",
    description:
      "Callado hasta que algo lo aplasta a 60 m/s. Entonces habla una sola vez: una ráfaga de neutrones calientes durante 0,2 ms. Ponlo donde se vayan a juntar las piezas del núcleo.",
  },
  fuze_inertia: {
    name: "Espoleta de inercia",
    description:
      "Se dispara con una sacudida de 20 m/s, no con un empujón lento. Haz que toque la carga o la pastilla de retardo que debe encender.",
  },
  delay_pellet: {
    name: "Pastilla de retardo",
    description:
      "Arde desde la espoleta hasta la carga a 40 mm por milisegundo. Su largo es el retardo: dibújala más larga, y el proyectil llegará más adentro antes de estallar.",
  },
  fuze_heavy: {
    name: "Espoleta para proyectiles pesados",
    description:
      "La espoleta de los proyectiles de varias toneladas, que frenan con suavidad hasta en el hormigón. Se dispara con una sacudida de 5 m/s, la cuarta parte de lo que necesita la espoleta de inercia común.",
  },
  explosive_d: {
    name: "Explosivo D (picrato de amonio)",
    description:
      "El relleno de los proyectiles perforantes, porque sobrevive al golpe contra el blindaje. Necesita una espoleta, o un buen rato a 300 °C.",
  },
  manual_switch: {
    name: "Interruptor manual",
    description: "Se cierra cuando pulsas el botón ⚡, y queda cerrado. Ponlo entre la batería y la carga.",
  },

  // Sci-fi
  bh_generator: {
    name: "Generador de agujero negro",
    description:
      "Con la energía de una batería abre un agujero negro del tamaño del dibujo. Dos de ellos giran uno alrededor del otro y se fusionan.",
  },
  neutronium: {
    name: "Neutronio",
    description:
      "La materia de las estrellas de neutrones. Destruye todo lo que golpea, casi sin frenarse, y su gravedad atrae los restos. Desgarra hasta un campo de fuerza.",
  },
  degenerate_matter: {
    name: "Materia degenerada",
    description:
      "La materia de las enanas blancas, una versión más débil del neutronio. Se frena a medida que destruye, y por debajo de 20 m/s solo toca.",
  },
  laser_generator: {
    name: "Generador láser",
    description:
      "Corta con un haz que es rojo con una batería, y azul y mucho más fuerte con alta tensión. El vidrio lo deja pasar, un campo de fuerza lo detiene. Dispara por el lado opuesto al cable.",
  },
  plasma_generator: {
    name: "Generador de plasma",
    description:
      "Dispara un pulso por simulación, a 1,2 km/s. El plasma quema, empuja y funde lo que encuentra. Dispara por el lado opuesto al cable.",
  },
  gamma_generator: {
    name: "Generador de rayos gamma",
    description:
      "Emite un cono de rayos que calienta, rompe enlaces, hace estallar explosivos y despierta al metal fisible. El plomo hace sombra en él. Dispara por el lado opuesto al cable.",
  },
  antimatter: {
    name: "Antimateria",
    description:
      "Se aniquila con lo que toca, y el primer contacto hace estallar la pieza entera. Guárdala dentro de un estabilizador elemental.",
  },
  elemental_stabilizer: {
    name: "Estabilizador elemental",
    description:
      "El recipiente para la antimateria, la materia extraña y el hiperácido. Es frágil: dibújalo alrededor de ellos, y rómpelo para dejarlos salir.",
  },
  hyper_acid: {
    name: "Hiperácido",
    description:
      "Devora todo lo que toca, cada gota unas seis veces su propio volumen. Solo el estabilizador elemental lo contiene.",
  },
  corroded_metal: {
    name: "Metal corroído",
    description: "Lo que el hiperácido deja del metal: una costra marrón que se desmorona al siguiente golpe.",
  },
  necrotic_tissue: {
    name: "Tejido necrótico",
    description: "Lo que el hiperácido deja del tejido vivo: materia muerta que apenas se sostiene.",
  },
  field_generator: {
    name: "Generador de campo de fuerza",
    description:
      "Mantiene una burbuja a su alrededor mientras recibe energía. Solo el neutronio, un agujero negro o un proyectil Alcubierre desgarran la burbuja, y entonces es para siempre.",
  },
  fusion_core: {
    name: "Núcleo de fusión",
    description:
      "Lo encienden la corriente, una bola de fuego nuclear o una explosión de antimateria. Su bola de fuego es más grande y más caliente que la de la antimateria.",
  },
  vacuum_generator: {
    name: "Generador de falso vacío",
    description: "En cuanto recibe energía, abre una burbuja que crece hasta tragarse la escena. Nada la detiene.",
  },
  warp_generator: {
    name: "Generador Alcubierre",
    description:
      "Acelera el cuerpo en el que está dibujado, hasta treinta kilómetros por segundo. La burbuja de curvatura colapsa cuando algo frena el cuerpo.",
  },
  strange_matter: {
    name: "Materia extraña",
    description:
      "Convierte lo que toca en más de sí misma, pero perdona a los circuitos y a la demás materia exótica. Solo el estabilizador elemental la contiene.",
  },
  gold: {
    name: "Oro",
    description:
      "Un metal blando y muy pesado que se abolla y se estira en vez de agrietarse. Conduce muy bien la electricidad.",
  },
  diamond: {
    name: "Diamante",
    description:
      "El material más duro que existe, y frágil: un golpe fuerte lo hace añicos. Arde por encima de 750 °C.",
  },
  napalm: {
    name: "Napalm",
    description:
      "Gasolina espesada que se pega a lo que toca y escurre despacio. Se enciende a 200 °C y arde durante 12 s.",
  },
  varnium: {
    name: "Varnium",
    description:
      "Un metal inventado, pesado y mucho más fuerte que cualquiera real. Una placa de varnium se dobla muchísimo antes de desgarrarse.",
  },
  kinetium: {
    name: "Kinetium",
    description:
      "Un metal inventado. El Kinetium absorbe los golpes y los devuelve en un solo pulso, un momento después del último.",
  },
  aegis_metal: {
    name: "Vibralloy",
    description:
      "Un metal inventado, tan ligero como el titanio, que se traga la sacudida de un impacto. Úsalo para escudos y cascos.",
  },
  bedrock: {
    name: "Bedrock",
    description:
      "Nada la rompe, la mueve ni la funde, aunque un agujero negro sí se la traga. Haz con ella pisos, muros y marcos.",
  },
};
