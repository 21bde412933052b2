// The articles of the materials in Spanish, point by point like the English ones.

import type { MaterialInfo } from "../../tables";
import type { MaterialId } from "../en/articles";

// What several materials share is said in one wording.
const INSULATES = "No conduce electricidad.";
/**
 * The "Aquí" limits the claim to the simulation, so use this one where the flat INSULATES sentence
 * would read as a statement about the real substance. Silicon carbide and blood take it. Water
 * makes the same reservation in a sentence of its own, because it goes on to contrast itself with
 * a real bath. Swapping this for INSULATES would still compile and would only change what the
 * reader is told. Like INSULATES, it has no adjective and so no gender to match, which is why it
 * fits both "carburo" and "sangre".
 */
const INSULATES_HERE = "Aquí no conduce electricidad.";
/**
 * Shared by rolled, high-hardness, cast and maraging steel and by cast iron, so an edit here
 * changes five articles at once. Mild steel says the same in a longer sentence of its own that
 * also names the electromagnet and the magnetic sensor, and so does not follow an edit made here.
 * Stainless steel must not take this constant although it is a steel: its article says that no
 * magnet attracts it, and the articles of the magnetic sensor and the electromagnet repeat that.
 * The adjective is masculine singular, which suits "acero" and "hierro"; a feminine subject would
 * need "magnética".
 */
const CONDUCTS_MAGNETIC = "Conduce electricidad y es magnético.";
/**
 * The counterpart of CONDUCTS_MAGNETIC for metals that a magnet leaves alone: titanium, brass,
 * lead, depleted uranium, magnesium, tantalum and U-235. The position in the list is free: it is
 * the third point for brass but the fourth for U-235. Articles that have more to say on the
 * subject spell it out instead, as tungsten does when it adds that no magnetic sensor sees the
 * dart coming, so a change of wording here does not reach them. "Magnético" is masculine and has
 * to agree with the name of the material.
 */
const CONDUCTS_NOT_MAGNETIC = "Conduce electricidad y no es magnético.";
/**
 * Closes the articles of the triggers that only pass current on: tripwire, contact, thermal and
 * inertia switches, magnetic sensor, photocell and neutron detector. It tells the player that
 * closing the switch is not enough without a source in the circuit. The piezo must not get it,
 * since its article says it needs no battery. The pressure switch and the proximity sensor make
 * the same point by saying that they go between the battery and the load, so they need a separate
 * edit if this advice changes. The sentence has no gendered word and fits "interruptor" and
 * "fotocelda" alike.
 */
const NEEDS_POWER = "Necesita una fuente de energía.";
/**
 * Used by liver, spleen, stomach, kidney and small intestine, the organs that are told apart from
 * their neighbours by colour. The pronoun "lo" is masculine singular and agrees with "hígado",
 * "bazo", "estómago", "riñón" and "intestino"; an organ with a feminine name, such as "vejiga",
 * would need "la" and therefore a sentence of its own. The heart words this point differently,
 * speaking of the organs that surround it, and is not touched by an edit here. The material called
 * organ must not use it, because its article says that one colour has to do for all the parts it
 * covers.
 */
const COLOUR_AMONG_ORGANS = "Su propio color lo distingue de los demás órganos.";
/**
 * The shorter form, without the comparison with the other organs, for the cerebellum and the
 * colon. Both articles have just compared the part with a close relative, the rest of the brain or
 * the small intestine, so the sentence reads on from there and "los demás órganos" would widen the
 * comparison. The masculine "lo" fits "cerebelo" and "colon". Keep it apart from
 * COLOUR_AMONG_ORGANS when editing: merging the two would change the meaning of one group of
 * articles or the other.
 */
const OWN_COLOUR = "Su propio color lo distingue.";
/**
 * Only lung and brain can share this, because "amortiguado" is masculine and agrees with "pulmón"
 * and "cerebro". Fat carries the same sentence written out with "amortiguada", and skin has a
 * feminine variant that continues differently, so a change of wording here has to be repeated by
 * hand in those two. "Aquí" again speaks of the simulated flesh and not of real tissue. "Toda la
 * carne" is a claim about the whole group, so it stops being true as soon as one flesh material is
 * given low damping, even if that material's own article never mentions it.
 */
const DAMPED = "Muy amortiguado, como toda la carne aquí.";

/**
 * Record over MaterialId makes the compiler demand an entry for each id in that type, and a key
 * outside it is rejected in this literal, so adding or renaming a material there breaks the build
 * until this table follows. That check covers keys only: a text that lags behind its English
 * counterpart still compiles. Readonly stops the entries from being reassigned through this name,
 * at compile time and one level deep. The shared sentences must stay declared above, since the
 * literal reads them while the module loads. Figures such as "12 voltios" or "1,5 km/s" are plain
 * text and follow no change in the simulation.
 */
export const MATERIAL_INFO_ES: Readonly<Record<MaterialId, MaterialInfo>> = {
  // Metals
  steel_mild: {
    about:
      "El acero estructural de todos los días: carrocerías, puentes, barcos, portones de jardín; blando para ser acero, y tenaz.",
    points: [
      "Se abolla y se comba muchísimo antes de desgarrarse.",
      "Fácil de apartar: los aceros de blindaje exigen varias veces el esfuerzo.",
      "Conduce electricidad, y el imán lo atrae: lo notan tanto el electroimán como el sensor magnético.",
    ],
  },
  steel_rha: {
    about:
      'Blindaje laminado homogéneo: la placa estándar de los tanques desde la Segunda Guerra Mundial. La penetración se cuenta en "milímetros de RHA", sea de lo que sea el objetivo.',
    points: [
      "Se comba con el golpe, y después suelta desconchado por la cara de atrás o pierde un tapón entero.",
      "Más blando que el acero de alta dureza, pero más tenaz: se dobla donde la placa más dura se agrieta.",
      CONDUCTS_MAGNETIC,
    ],
  },
  steel_hha: {
    about:
      "Acero de blindaje de alta dureza: las placas delgadas de vehículos livianos y puestos de guardia, muy duro y bastante frágil.",
    points: [
      "Rompe las balas en su cara en vez de ceder ante ellas.",
      "A igual espesor rinde más que el RHA, pero se agrieta cuando el golpe le queda grande.",
      CONDUCTS_MAGNETIC,
    ],
  },
  steel_cast: {
    about:
      "Acero de blindaje vertido en un molde: torretas y escudos de cañón con formas redondas que ningún laminador puede hacer.",
    points: [
      "Se comba con el golpe como el blindaje laminado, y se desgarra un poco antes.",
      "Más débil que una placa laminada del mismo espesor: su forma redonda tiene que desviar los golpes.",
      CONDUCTS_MAGNETIC,
    ],
  },
  steel_304: {
    about:
      "Acero inoxidable: fregaderos, cubiertos, tanques de leche, instrumental quirúrgico; no se oxida y es muy dúctil.",
    points: [
      "Se estira más que cualquier otro acero de aquí antes de desgarrarse.",
      "Malo para repartir el calor: una punta de la barra está al rojo mientras sostienes la otra.",
      "Conduce electricidad, pero ningún imán lo atrae y ningún sensor magnético lo nota.",
    ],
  },
  al_5083: {
    about:
      "Una aleación soldable de aluminio y magnesio, con un tercio del peso del acero: transbordadores, cisternas, el casco del M113.",
    points: [
      "Se desgarra y suelta láminas donde el acero se abollaría: para detener una bala tiene que ser grueso.",
      "Se funde pronto: el fuego que apenas enrojece el acero lo convierte a él en un charco.",
      "Conduce bien la electricidad, pero no es magnético.",
    ],
  },
  al_6061: {
    about:
      "La aleación de aluminio para todo: bicicletas, marcos de ventana, escaleras, trípodes de cámara; liviana y fácil de trabajar.",
    points: [
      "Se dobla y después se desgarra: una chapa sirve de carcasa, no de blindaje.",
      "Empieza a doblarse un poco después que el aluminio de blindaje, y mucho antes que el de aviación.",
      "Buen conductor de la electricidad, y no es magnético.",
    ],
  },
  titanium: {
    about:
      "Una aleación fuerte con poco más de la mitad de la densidad del acero de blindaje: motores de avión, prótesis de cadera, los submarinos más rápidos de la Unión Soviética.",
    points: [
      "Se comba y pierde tapones como el RHA, pero a igual peso detiene más.",
      "Reparte mal el calor: el lugar del golpe queda caliente.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  copper: {
    about:
      "Un metal blando y rojizo: cables, tubos, techos, las bandas de forzamiento de los proyectiles. De él se hacen los conos de las cargas huecas, que se convierten en el chorro.",
    points: [
      "Conduce electricidad: el cobre desnudo que toca una batería queda con corriente.",
      "Tan blando que fluye: se estira donde otros metales más duros se parten.",
      "No es magnético.",
    ],
  },
  brass: {
    about:
      "Una aleación de cobre y zinc: vainas de cartuchos, grifos, trompetas, manijas de puertas; blanda y muy dúctil.",
    points: [
      "Se estira en vez de agrietarse: así sobrevive la vaina al disparo.",
      "Más duro que el cobre, pero más blando que cualquier acero.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  lead: {
    about:
      "Un metal opaco, muy blando y muy pesado: balas, plomadas de pesca, techos viejos, delantales contra los rayos X.",
    points: [
      "Se ensancha contra cualquier cosa dura: una bala de plomo se desparrama en vez de entrar.",
      "Se funde pronto: un golpe bastante fuerte trae consigo todo el calor que hace falta.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  tungsten: {
    about:
      "Aleación pesada de tungsteno: uno de los materiales más densos que se consiguen por tonelada. De ella salen los núcleos perforantes y los penetradores largos de los cañones de tanque, los dardos (APFSDS).",
    points: [
      "Se ensancha en la punta mientras entra, y se va gastando hasta que no queda barra.",
      "Sigue sólido mucho después de que el acero se haya fundido.",
      "Conduce electricidad pero no es magnético: ningún sensor magnético ve venir el dardo.",
    ],
  },
  du: {
    about:
      "Lo que queda del uranio cuando le han sacado casi toda la parte fisible. Es denso y fuerte: dardos, insertos de blindaje, contrapesos.",
    points: [
      "Se gasta desde la punta y sigue afilado: llega más hondo que una barra que se ensancha.",
      "Un poco más pesado que el tungsteno, pero se funde mucho antes.",
      "Devuelve los neutrones: alrededor de un núcleo fisible sirve de envoltura (tamper).",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  cast_iron: {
    about:
      "Hierro con mucho carbono, vertido en moldes: sartenes, estufas, bloques de motor, viejas balas de cañón; duro y frágil.",
    points: [
      "Se rompe en pedazos en vez de doblarse.",
      "Se agrieta con un golpe que al acero dulce solo lo abollaría.",
      CONDUCTS_MAGNETIC,
    ],
  },
  magnesium: {
    about:
      "El metal más liviano con el que se construyen máquinas: cajas de cambios, carcasas de computadoras portátiles, volantes, bengalas.",
    points: [
      "Pesa todavía menos que el aluminio, y cede antes.",
      "Se prende fuego cuando se calienta lo suficiente, y arde con una llama blanca que enceguece.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  al_7075: {
    about:
      "El aluminio de los aviones, el equipo de escalada y los fusiles: casi el doble de fuerte que las aleaciones de aluminio comunes.",
    points: [
      "Difícil de abollar para ser aluminio, y rápido para agrietarse una vez que cede.",
      "Se funde un poco antes que las otras dos aleaciones de aluminio.",
      "Conduce electricidad y, como todo aluminio, no es magnético.",
    ],
  },
  steel_maraging: {
    about:
      "Un acero fortísimo, endurecido durante horas en un horno: cuerpos de cohetes, trenes de aterrizaje, hojas de esgrima, cofias de proyectiles.",
    points: [
      "Casi no cede, y cuando lo hace se rompe de golpe.",
      "El acero más difícil de apartar de todos los de aquí: hasta el de alta dureza cede antes.",
      CONDUCTS_MAGNETIC,
    ],
  },
  tantalum: {
    about:
      "Un metal pesado y dúctil que casi ningún ácido ataca: capacitores de celulares, implantes de hueso, penetradores formados por explosión (EFP).",
    points: [
      "Se estira muchísimo sin desgarrarse: una explosión puede darle forma de proyectil en pleno vuelo.",
      "Solo se funde con un calor enorme, más tarde que cualquier otro metal real de aquí.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },

  // Ceramics, stone and ground
  glass: {
    about: "Arena, sosa y cal, fundidas juntas: ventanas, botellas, frascos; duro, frágil y barato.",
    points: [
      "Se hace añicos al instante: las grietas corren mucho más allá del punto del golpe.",
      "Transparente: tú puedes ver a través de él, y un láser también.",
      INSULATES,
    ],
  },
  alumina: {
    about:
      "El óxido de aluminio, la cerámica común de los blindajes: bujías, muelas de esmeril, las placas de los chalecos antibalas.",
    points: [
      "Lo bastante dura para romper una bala, y al hacerlo se hace añicos.",
      "Necesita detrás algo que sostenga los pedazos: ponle aramida o acero.",
      INSULATES,
    ],
  },
  sic: {
    about: "Carburo de silicio: lija, muelas de esmeril, los frenos de los autos rápidos, chalecos antibalas.",
    points: [
      "Le lima la punta al proyectil antes de hacerse añicos.",
      "Más duro que la alúmina, y más liviano.",
      INSULATES_HERE,
    ],
  },
  b4c: {
    about:
      "Carburo de boro: la más dura de las cerámicas de blindaje, y la más liviana. Las tripulaciones de helicópteros se sientan sobre él, porque ahí cada kilo cuenta.",
    points: [
      "Rompe hasta los núcleos duros, y después se cae a pedazos.",
      "Se traga los neutrones: entre dos mitades de metal fisible las mantiene separadas, como una barra de control.",
      INSULATES,
    ],
  },
  concrete: {
    about: "Cemento, arena y grava, mezclados con agua y puestos a endurecer: casas, puentes, represas, búnkeres.",
    points: [
      "Abre un cráter por delante y se desconcha por detrás.",
      "Fuerte cuando lo aprietan, débil cuando lo estiran: por eso los constructores le ponen acero adentro.",
      INSULATES,
    ],
  },
  brick: {
    about: "Arcilla cocida: muros, chimeneas, hornos, senderos de jardín.",
    points: [
      "Se desmorona alrededor del agujero en vez de agrietarse de lado a lado.",
      "Más débil que el hormigón, y más liviano.",
      INSULATES,
    ],
  },
  granite: {
    about: "Roca dura de las profundidades: bordillos, cubiertas de cocina, monumentos, montañas.",
    points: [
      "Se agrieta siguiendo sus granos y se parte en trozos grandes.",
      "Mucho más difícil de aplastar que el hormigón.",
      INSULATES,
    ],
  },
  ice: {
    about: "Agua congelada: lagos, glaciares, granizo, bebidas frías; lo bastante liviana para flotar.",
    points: [
      "Se hace añicos como un vidrio débil.",
      "Muy resbaloso: lo que le cae encima sigue deslizándose.",
      "Se derrite al primer toque de calor.",
    ],
  },
  sand: {
    about: "Granos de roca sueltos: playas, desiertos, obras, relojes de arena.",
    points: [
      "Se aparta y absorbe el golpe: para eso están los sacos de arena.",
      "Se sostiene solo por el roce: sin paredes alrededor, se desparrama en un montón.",
      INSULATES,
    ],
  },
  soil: {
    about: "Tierra con bastante arcilla: campos, terraplenes, trincheras; blanda, húmeda y por todas partes.",
    points: [
      "Cede ante un proyectil y se cierra detrás de él.",
      "Se pega un poco: un talud aguanta más empinado que uno de arena.",
      INSULATES,
    ],
  },
  wc: {
    about:
      "Carburo de tungsteno (metal duro): brocas, dientes de sierra, los núcleos de los proyectiles perforantes; durísimo y muy rígido.",
    points: [
      "Entra sin ensancharse, o se parte en unos pocos trozos grandes.",
      "Más duro que cualquier acero, pero más liviano y más frágil que el tungsteno.",
      "Conduce electricidad, a diferencia de las cerámicas a las que se parece.",
    ],
  },
  zirconia: {
    about: "Circonia, una cerámica blanca: cuchillos de cocina, coronas dentales, tijeras que nunca se oxidan.",
    points: [
      "La más tenaz de las cerámicas: es la que más tirón aguanta antes de agrietarse.",
      "También la más pesada: los blindajes suelen hacerse con las otras.",
      INSULATES,
    ],
  },
  concrete_hs: {
    about:
      "La mezcla para búnkeres, rascacielos y puentes largos: más del doble de resistente a la compresión que el hormigón común.",
    points: [
      "Hace cráter y se desconcha como el hormigón común, solo que menos con el mismo golpe.",
      "Igual es débil cuando lo estiran: lo primero que se agrieta es el lado opuesto.",
      INSULATES,
    ],
  },
  sandstone: {
    about: "Arena que la presión convirtió en roca: catedrales, castillos, ayuntamientos antiguos; fácil de tallar.",
    points: [
      "Donde la golpean, se desmorona y vuelve a ser granos.",
      "Más fuerte que el ladrillo, mucho más débil que el granito.",
      INSULATES,
    ],
  },
  gypsum: {
    about: "Yeso entre dos hojas de papel: las paredes interiores y los cielos rasos de casas y oficinas.",
    points: [
      "Una bala apenas lo nota: una pared así te esconde, pero no te protege.",
      "Más liviano que el agua, y más débil que el ladrillo.",
      INSULATES,
    ],
  },
  asphalt: {
    about: "Grava unida con betún: carreteras, estacionamientos, pistas de aterrizaje.",
    points: [
      "Se agrieta con un golpe fuerte, pero absorbe más que el hormigón.",
      "Se ablanda pronto: un auto en llamas deja su marca en la calle.",
      INSULATES,
    ],
  },

  // Plastics and fibres
  polycarbonate: {
    about:
      "Un plástico transparente y tenaz: viseras, escudos antidisturbios, gafas de seguridad, la capa interior de las ventanas antibalas.",
    points: [
      "Se abolla y atrapa la bala en vez de hacerse añicos.",
      "Transparente como el vidrio, y mucho más liviano.",
      "No conduce electricidad, como cualquier otro plástico.",
    ],
  },
  aramid: {
    about:
      "Una fibra amarilla y fuerte (Kevlar): chalecos antibalas, cascos, guantes de trabajo, cuerdas; liviana y difícil de rasgar.",
    points: [
      "Atrapa las balas como una red: unas pocas capas las frenan, muchas las detienen.",
      "Solo es fuerte cuando la estiran: si la aprietan, cede.",
      INSULATES,
    ],
  },
  uhmwpe: {
    about:
      "Polietileno estirado hasta hacerlo fibra (Dyneema): cabos de velero, líneas de pesca, las placas de blindaje más livianas.",
    points: [
      "Kilo por kilo, detiene más que la aramida.",
      "Se funde pronto: mantén lejos las esquirlas calientes.",
      INSULATES,
    ],
  },
  fiberglass: {
    about:
      "Fibras de vidrio en resina: botes, tablas de surf, bañeras, carrocerías; liviana, rígida y fácil de moldear.",
    points: [
      "Se astilla y se deshilacha alrededor del agujero en vez de abollarse.",
      "Más débil que la aramida, y más pesada.",
      INSULATES,
    ],
  },
  rubber: {
    about: "Elástico, estirable y difícil de gastar: neumáticos, mangueras, juntas, soportes de motor.",
    points: [
      "Se estira muchísimo y vuelve a su forma: el agujero es más chico que la bala.",
      "Se prende fuego cuando se calienta, y arde y arde.",
      INSULATES,
    ],
  },
  foam_pu: {
    about: "Plástico lleno de aire: sofás, colchones, el aislamiento de refrigeradores y casas.",
    points: [
      "No detiene nada, pero suaviza un golpe lento.",
      "Se prende fuego, arde rápido y contagia la llama.",
      "No conduce electricidad, porque es casi todo aire.",
    ],
  },

  // Wood and flesh
  wood_oak: {
    about: "Una madera dura y pesada: muebles, barriles, pisos, los antiguos navíos de línea.",
    points: [
      "Se astilla a lo largo de la veta, sobre todo por donde sale el proyectil.",
      "Tarda en prenderse fuego, pero después arde un buen rato.",
      INSULATES,
    ],
  },
  wood_pine: {
    about: "Una madera blanda, liviana y barata: pallets, armazones de techo, cajones, árboles de Navidad.",
    points: [
      "Más blanda que el roble: un proyectil pierde menos velocidad en ella.",
      "Se prende fuego antes que el roble, y también se consume antes.",
      INSULATES,
    ],
  },
  gelatin: {
    about:
      "Gelatina preparada para resistir como la carne: el blanco estándar de los laboratorios de balística. Muestra hasta dónde llega una bala y cuánto se abre.",
    points: [
      "Abre detrás de la bala una cavidad más ancha que ella, que se vuelve a cerrar un instante después.",
      "Transparente: se ve todo el recorrido.",
      "Se derrite con el calor de una mano.",
    ],
  },
  skin: {
    about: "La capa exterior de los maniquíes: delgada, tenaz y elástica.",
    points: [
      "Se estira antes de dejar entrar la bala, y resiste más que la carne de abajo.",
      "Muy amortiguada: absorbe el golpe en vez de devolverlo.",
      "El cuerpo no conduce electricidad en este simulador.",
    ],
  },
  fat: {
    about: "La capa blanda debajo de la piel: acolchado, abrigo y una reserva para los malos tiempos.",
    points: ["Le resiste a un proyectil menos que el músculo.", "Muy amortiguada, como toda la carne aquí."],
  },
  muscle: {
    about: "La carne que mueve el cuerpo: densa, húmeda y llena de sangre.",
    points: [
      "Frena una bala más que cualquier otro tejido blando debajo de la piel: la carne sale despedida hacia los lados, se desgarra a lo largo del recorrido y se vuelve a cerrar cuando la bala ya pasó.",
      "Forma la mayor parte de los maniquíes.",
    ],
  },
  organ: {
    about: "Las partes blandas sin material propio (vejiga, esófago, ojos, arterias grandes).",
    points: ["Se desgarran más fácil que el músculo.", "Un solo color tiene que alcanzar para todas."],
  },
  lung: {
    about: "El órgano que respira: una esponja de sacos de aire diminutos.",
    points: ["Es casi todo aire: una bala pierde poca velocidad en él.", DAMPED],
  },
  brain: {
    about: "Tejido nervioso blando: la sala de mando del cuerpo, bien embalada dentro del cráneo.",
    points: ["El tejido más blando de aquí: sin el cráneo alrededor, está indefenso.", DAMPED],
  },
  bone: {
    about: "La capa exterior y dura de todo hueso: liviana, rígida y más fuerte que el hormigón.",
    points: [
      "Se agrieta y se astilla como un material de ingeniería, no como la carne.",
      "Desvía la bala o la rompe: las astillas siguen volando como esquirlas.",
    ],
  },
  cartilage: {
    about: "Tejido firme y elástico: articulaciones, orejas, la tráquea, la unión de las costillas con el esternón.",
    points: ["Se dobla donde el hueso se rompe.", "Más tenaz que cualquier órgano blando."],
  },
  heart: {
    about: "El músculo que bombea la sangre: grande como un puño, y nunca descansa.",
    points: [
      "Más tenaz que los demás órganos: es músculo macizo.",
      "Su propio color lo distingue de los órganos que lo rodean.",
    ],
  },
  cerebellum: {
    about: "El cerebro chico debajo del grande: mantiene el equilibrio y le marca el tiempo a cada movimiento.",
    points: ["Tan blando como el resto del cerebro.", OWN_COLOUR],
  },
  liver: {
    about: "El órgano interno más grande del cuerpo: limpia la sangre, y guarda una buena cantidad de ella.",
    points: ["Denso y fácil de desgarrar.", COLOUR_AMONG_ORGANS],
  },
  spleen: {
    about: "El filtro de la sangre que está detrás del estómago: pequeño, blando y lleno de sangre.",
    points: ["Muy blando: se desgarra todavía más fácil que el hígado.", COLOUR_AMONG_ORGANS],
  },
  stomach: {
    about: "Una bolsa muscular entre el esófago y el intestino: ahí el ácido descompone la comida.",
    points: ["Delgado pero tenaz: su pared se estira bastante antes de desgarrarse.", COLOUR_AMONG_ORGANS],
  },
  kidney: {
    about:
      "Uno de los dos filtros con forma de frijol que hay junto a la columna: convierte en orina los desechos de la sangre.",
    points: ["Firme: antes se agrieta que se estira.", COLOUR_AMONG_ORGANS],
  },
  intestine: {
    about: "El intestino delgado: un tubo largo y enrollado que saca los nutrientes de la comida.",
    points: ["Cede y se corre a un lado antes de desgarrarse.", COLOUR_AMONG_ORGANS],
  },
  colon: {
    about: "Intestino grueso: el último tramo del intestino, el más ancho, que recupera el agua.",
    points: ["Se desgarra como el intestino delgado, pero es más ancho y más fácil de alcanzar.", OWN_COLOUR],
  },

  // Liquids
  blood: {
    about: "El líquido rojo del corazón y de los grandes vasos: casi todo agua, y un poco más pesado.",
    points: ["Sale a chorros de lo que la contenía.", INSULATES_HERE],
  },
  water: {
    about: "El líquido de lagos, tuberías y teteras. Fluye, salpica y casi no se deja comprimir.",
    points: [
      "Un impacto rápido la abre de golpe: el tanque que la rodea revienta.",
      "En un incendio hierve hasta evaporarse, y deja seco el tanque.",
      "Aquí no conduce electricidad, a diferencia de la de un baño real.",
    ],
  },
  diesel: {
    about: "Diésel: el combustible aceitoso de camiones, tanques y barcos.",
    points: [
      "Un impacto lo rocía por todas partes, y con las esquirlas calientes se prende fuego.",
      "Se escapa por cada agujero, y arde con una llama más lenta que la de la gasolina.",
      "No conduce electricidad, y la gasolina tampoco.",
    ],
  },
  gasoline: {
    about: "Gasolina: el combustible fluido y vivaz de autos, motocicletas y motosierras.",
    points: [
      "Se prende fuego enseguida: alcanza con una sola chispa, y la llama corre más rápido que en el diésel.",
      "Fluye como el agua, y arde dondequiera que haya llegado.",
      INSULATES,
    ],
  },
  oil_hydraulic: {
    about: "Aceite que transmite presión: frenos, torretas de tanque, excavadoras, trenes de aterrizaje.",
    points: [
      "Se prende fuego de mala gana, y arde con una llama más lenta que la de cualquier combustible.",
      "Se escapa de una tubería perforada, gota a gota o todo de golpe.",
      INSULATES,
    ],
  },
  mercury: {
    about:
      "Un metal líquido, con más de trece veces la densidad del agua: termómetros, barómetros, interruptores de mercurio. Su vapor es venenoso, así que está cayendo en desuso.",
    points: [
      "Al golpearlo, se dispersa en gotas pesadas.",
      "Conduce electricidad: una gota que rueda entre dos contactos los une.",
      "Hierve hasta evaporarse con un calor moderado, que la mayoría de los metales soporta.",
    ],
  },

  // Explosives
  tnt: {
    about:
      'El explosivo militar clásico: proyectiles, minas, cargas de demolición. Toda gran explosión se cuenta en "toneladas de TNT", las nucleares incluidas.',
    points: [
      "Detona, pero espera a un detonador: una bala de fusil no lo hace estallar.",
      "También sirve un calor intenso, u otra explosión al lado.",
      "Es la vara de medir: todos los demás explosivos de aquí se comparan con él.",
    ],
  },
  comp_b: {
    about:
      "TNT y RDX, fundidos juntos: bombas, proyectiles, cargas huecas. La mezcla se vierte como cera, y se endurece.",
    points: [
      "Detona con más potencia que el TNT.",
      "También es más sensible: la hacen estallar tanto un golpe muy rápido como el calor.",
    ],
  },
  c4: {
    about: "Explosivo plástico, blando como plastilina: lo aprietas contra lo que haya que cortar o abrir a la fuerza.",
    points: [
      "Detona cuando se lo ordena un detonador; una bala de fusil lo deja frío.",
      "Más potente que el TNT, y mucho menos sensible.",
    ],
  },
  era_explosive: {
    about:
      "El relleno del blindaje reactivo (ERA): ladrillos de acero y explosivo, atornillados por fuera de un tanque. Cuando estalla, lanza en direcciones opuestas las placas de su ladrillo.",
    points: [
      "Detona cuando lo golpea el chorro de una carga hueca, no con armas ligeras.",
      "Las placas despedidas cortan el chorro: poco de él llega al blindaje de atrás.",
      "Ayuda menos contra un dardo, que es más difícil de perturbar que un chorro.",
    ],
  },
  hesh_filler: {
    about:
      "El relleno de los proyectiles HESH (de cabeza explosiva aplastable), blando como masilla. Está hecho para desparramarse sobre el blindaje, no para atravesarlo.",
    points: [
      "Se aplasta contra la placa, y después detona por el golpe.",
      "Desconcha el blindaje por dentro sin abrir un agujero.",
      "Mucho más sensible que el TNT: alcanza con una bala de fusil.",
    ],
  },
  propellant: {
    about: "La pólvora que impulsa balas y proyectiles: granos de nitrocelulosa, apretados detrás del proyectil.",
    points: [
      "Arde muy rápido (deflagra) en vez de detonar.",
      "Lo enciende el calor, y su gas caliente empuja el proyectil por el cañón.",
      "Un cartucho perforado en el estante puede quemar un tanque entero.",
    ],
  },
  black_powder: {
    about: "Pólvora negra, el explosivo más antiguo de todos: mosquetes, cañones, fuegos artificiales.",
    points: [
      "Arde con muchísimo humo en vez de detonar.",
      "La enciende una llama o una esquirla caliente; una bala sola, no.",
    ],
  },
  primer_poly: {
    about:
      "Un plástico nervioso que estalla con un golpecito o un poco de calor. Úsalo donde el impacto solo no haría estallar la carga principal.",
    points: [
      "El explosivo más sensible de la biblioteca: alcanza con lanzarlo.",
      "Hace estallar cualquier explosivo que toque.",
      "Débil por sí solo: da un chasquido, no una explosión.",
    ],
  },
  rdx: {
    about:
      "Hexógeno, un polvo blanco y duro: la base de la mayoría de los explosivos plásticos y de muchos rellenos de proyectil.",
    points: [
      "Detona más rápido que el TNT, y con más potencia.",
      "También es un poco más sensible: lo hacen estallar un calor intenso o un golpe rapidísimo.",
    ],
  },
  petn: {
    about: "El alma blanca del cordón detonante: un explosivo rápido, mucho más sensible que el C-4.",
    points: [
      "Detona a lo largo del cordón a kilómetros por segundo: todas las cargas que lleva estallan casi juntas.",
      "Lo hacen estallar un detonador, un calor intenso o un golpe muy rápido.",
    ],
  },
  anfo: {
    about: "El explosivo a granel de minas y canteras: granos claros y baratos, vertidos en el barreno por camionadas.",
    points: [
      "Detona más despacio que el TNT, y con menos potencia.",
      "Insensible: ninguna bala lo hace estallar, pero una carga de refuerzo sí.",
    ],
  },
  thermite: {
    about:
      'Polvo de herrumbre y de aluminio: arde a miles de grados y suelda rieles de tren. Piensa en "derretir" más que en "bum".',
    points: [
      "Arde en vez de explotar, y solo un calor intenso la enciende.",
      "Casi todo su calor se va como gas caliente, que revienta una placa delgada antes de fundirla.",
      "Se toma su tiempo: el propelente y la pólvora negra arden mucho más rápido.",
    ],
  },

  // Nuclear
  u235: {
    about:
      "La parte fisible del uranio, enriquecida para reactores y bombas. Un neutrón que parte uno de sus átomos libera más neutrones, y esos parten más átomos.",
    points: [
      "Estable en cualquier tamaño, hasta que le llegan neutrones calientes o un golpe lo comprime con fuerza.",
      "Una pieza activada todavía tiene que alcanzar el tamaño crítico que muestra esta ficha. Por debajo de él, la cadena se apaga.",
      "Un metal tranquilo en reposo: chisporrotea mil veces menos que el plutonio.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  pu239: {
    about:
      "El metal fisible de la mayoría de las armas nucleares, producido en reactores a partir del uranio. Al lado del uranio es el impaciente: le alcanza con un trozo más pequeño.",
    points: [
      "Estable en cualquier tamaño, hasta que lo hacen estallar unos neutrones calientes o un impacto a más de unos 1,5 km/s.",
      "Chisporrotea todo el tiempo, como palomitas de maíz. Los neutrones perdidos parten un átomo aquí y otro allá.",
      "Más blando que el uranio, y más fácil de comprimir.",
    ],
  },
  beryllium: {
    about:
      "Un metal liviano y frágil: satélites, espejos de telescopio, y las medias esferas del núcleo del demonio, el de los memes.",
    points: [
      "Refleja los neutrones: envuelto en él, un núcleo más pequeño llega a crítico.",
      "Más rígido que el acero, con la cuarta parte de su densidad.",
      "Conduce bien el calor y la electricidad.",
    ],
  },
  neutron_initiator: {
    about:
      "Una cápsula pequeña que sirve de fuente de neutrones. Se encarga de que un núcleo no tenga que esperar su primer neutrón.",
    points: [
      "Emite neutrones todo el tiempo, lo golpeen o no.",
      "Ponlo, por favor, en el centro del núcleo, no al lado. Sus neutrones son fríos: la cadena empieza cuando se comprime el núcleo.",
      "Blando, e inofensivo por sí solo.",
    ],
  },

  // Circuits
  wire_red: {
    about:
      "Cable de cobre aislado, como el de cualquier casa. Lleva la corriente de la fuente a las piezas, y en el camino se la guarda para sí.",
    points: [
      "Se une a cable rojo, terminales de soldadura y piezas eléctricas. Con el metal desnudo hace falta un terminal de soldadura en medio.",
      "Queda con corriente a todo lo largo apenas toca una fuente.",
      "El calor o los daños lo pelan: entonces se une a cualquier metal desnudo que toque.",
      "Dibújalo sin huecos. En calidad baja, un cable tiene que medir al menos dos celdas de ancho.",
    ],
  },
  wire_blue: {
    about: "Cable aislado para un segundo circuito. En todo lo demás es el gemelo del cable rojo.",
    points: [
      "Ignora al cable rojo, incluso donde se cruzan. Así, dos circuitos pueden ir por el mismo camino sin tocarse.",
      "Pelado por el calor o los daños, se une a cualquier metal desnudo, incluido el cable rojo pelado.",
    ],
  },
  terminal: {
    about: "Una gota de soldadura: la unión de toda placa de circuitos.",
    points: [
      "Une cable aislado con metal desnudo: así una placa o un casco pueden llevar la corriente más lejos.",
      "Pon uno dondequiera que termine un cable y empiece el metal.",
    ],
  },
  pvc: {
    about: "Un plástico barato e impermeable: cables, cañerías, marcos de ventana, discos viejos.",
    points: [
      "No conduce electricidad: ponlo entre piezas con corriente que no deban tocarse.",
      "Una chispa fuerte igual atraviesa una capa delgada.",
      "Se ablanda con el calor: entonces ya no mantiene nada separado.",
    ],
  },
  mica: {
    about:
      "Un mineral que se abre en láminas delgadas y transparentes: ventanas de estufa, radios viejas, el armazón de adentro de una tostadora.",
    points: [
      "No conduce electricidad, ni siquiera en una lámina delgada.",
      "Sigue aislando al rojo vivo, y detiene una tensión más alta que el PVC.",
    ],
  },
  fuse_link: {
    about:
      "Una tira delgada de estaño por la que tiene que pasar la corriente. Es el punto más débil del circuito, a propósito.",
    points: [
      "Se quema cuando lo calienta una corriente excesiva.",
      "Un fusible quemado abre el circuito para siempre: nadie lo cambia durante una simulación.",
      "Ponlo justo al lado de la batería: así queda protegido todo lo que viene después.",
    ],
  },
  battery: {
    about: "Una fuente de 12 voltios, cargada y lista. Cuanto más grande la dibujes, más entrega.",
    points: [
      "Todo conductor que la toca queda con corriente.",
      "Aquí la corriente no necesita camino de vuelta. Una lámpara se enciende con un solo cable.",
      "Perforada, hace cortocircuito, se calienta, se prende fuego y arde.",
    ],
  },
  capacitor: {
    about:
      "Guarda carga y la devuelve en una fracción de segundo: el destello de las cámaras, desfibriladores. Cuanto más grande lo dibujes, más guarda.",
    points: [
      "Empieza cada simulación cargado del todo.",
      "Se lo entrega todo a la primera carga que encuentra. Pon un interruptor en medio.",
      "Justo lo que necesita un detonador EBW: ninguna batería es tan rápida.",
    ],
  },
  hv_generator: {
    about:
      "Convierte un poco de energía en una tensión altísima: bujías, pistolas eléctricas, cercas eléctricas. La corriente sigue siendo mínima.",
    points: [
      "Lanza chispas a través de un hueco, de metal desnudo a metal desnudo.",
      "Una chispa enciende la gasolina y cualquier otro combustible. Deja el hueco donde deba empezar el fuego.",
      "El aislamiento del cable detiene una chispa corta: termina el cable en un terminal de soldadura.",
      "Una carga que consume mucha corriente baja la tensión: se acaban las chispas.",
    ],
  },
  piezo: {
    about:
      "Un cristal que convierte un golpe en electricidad: encendedores de gas, tocadiscos, la espoleta en la punta de un RPG.",
    points: [
      "Da un pulso breve cada vez que lo aplastan.",
      "No necesita batería. Conéctalo directo al detonador.",
      "Dispara varios detonadores a la vez.",
    ],
  },
  pressure_switch: {
    about:
      "Cierra un circuito cuando algo la presiona: asientos de auto, alarmas antirrobo. También es la espoleta de la mina terrestre clásica.",
    points: [
      "Se cierra cuando la comprimen, y queda cerrada.",
      "Ponla donde vaya a caer el peso: en el suelo, bajo una oruga, en la punta de un proyectil.",
      "Va entre la batería y la carga: no tiene energía propia.",
    ],
  },
  tripwire: {
    about: "Un cable delgado atravesado en el camino: quien tropieza con él cierra el circuito.",
    points: ["Se cierra al romperse, y queda cerrado.", NEEDS_POWER],
  },
  contact_switch: {
    about: "Se cierra cuando algo lo toca: el disparador más simple que hay.",
    points: ["Alcanza con un toque: queda cerrado el resto de la simulación.", NEEDS_POWER],
  },
  thermal_switch: {
    about: "Un interruptor que reacciona al calor: hervidores, alarmas de incendio, ventiladores.",
    points: ["Se cierra cuando se calienta, y queda cerrado aun después de enfriarse.", NEEDS_POWER],
  },
  inertia_switch: {
    about: "Se cierra cuando lo atraviesa una sacudida: el sensor que hay detrás de toda bolsa de aire.",
    points: ["Lo dispara un golpe o un frenazo; un empujón lento, no.", NEEDS_POWER],
  },
  proximity_sensor: {
    about:
      "Se cierra cuando algo se acerca a unos pocos centímetros: grifos, parachoques de autos, secadores de manos. Nada tiene que tocarlo.",
    points: [
      "Se vuelve a abrir cuando la visita se ha ido.",
      "Ignora el cuerpo en el que está montado.",
      "Va entre la batería y lo que deba encender.",
    ],
  },
  magnetic_sensor: {
    about:
      "Se cierra cuando se le acerca acero o hierro fundido. El aluminio, el cobre y el acero inoxidable pasan inadvertidos.",
    points: [
      "También lo dispara un electroimán con corriente, y desde más lejos.",
      "Enterrado en el suelo, espera a un tanque.",
      NEEDS_POWER,
    ],
  },
  photocell: {
    about: "Se cierra cuando le da la luz: faroles de la calle, puertas de ascensor, alarmas antirrobo.",
    points: ["Ve lámparas, fuegos y metal al rojo: ella y una lámpara arman un enlace óptico.", NEEDS_POWER],
  },
  neutron_detector: {
    about: "Un contador de neutrones: reactores, depósitos de armas, pasos fronterizos.",
    points: [
      "Se cierra cuando pasan muchos neutrones a la vez, no con los primeros que llegan.",
      "No absorbe neutrones: no perturba la cadena que vigila.",
      NEEDS_POWER,
    ],
  },
  delay_line: {
    about:
      "Un tramo lento de circuito: la señal se toma su tiempo para cruzarlo. Úsala para que las cosas ocurran en orden.",
    points: [
      "Cuanto más larga la dibujes, más tarde llega la señal.",
      "Ponla entre el interruptor y la carga. Arranca donde toca algo con corriente.",
      "De un mismo interruptor pueden salir varias líneas, cada una con su propio largo.",
    ],
  },
  radio_rx: {
    about:
      "Se cierra cuando un transmisor de radio tiene energía, o cuando pulsas el botón ⚡ (o T). Úsalo para hacer estallar cosas a distancia.",
    points: [
      "Todos los receptores de la escena se cierran juntos.",
      "Se vuelve a abrir cuando termina la señal.",
      "Solo cierra el circuito: la energía tiene que venir de una batería.",
    ],
  },
  radio_tx: {
    about: "La otra mitad del receptor de radio: emite mientras tenga energía.",
    points: [
      "Cierra todos los receptores de radio de la escena mientras recibe energía.",
      "No necesita cable hasta los receptores, por lejos que estén.",
      "Ponlo detrás de un interruptor: si no, emite desde el primer momento.",
    ],
  },
  detonator: {
    about:
      "Una copita de explosivo sensible en la punta de un cable. Convierte una corriente débil en el estampido que hace estallar la carga de verdad.",
    points: [
      "Detona con una corriente pequeña: sirve cualquier batería.",
      "Tiene que tocar la carga: dibújalo bien pegado a ella, o adentro.",
      "También lo disparan el calor o un golpe fuerte, con batería o sin ella.",
    ],
  },
  ebw_detonator: {
    about:
      "Un detonador de hilo explosivo: la corriente llega tan de golpe que el hilo se hace vapor. Una corriente débil solo lo entibia, y eso permite manejarlo sin peligro.",
    points: [
      "Detona cuando una corriente enorme llega toda de una vez.",
      "Aliméntalo con un capacitor. Una batería no lo dispara nunca.",
      "Se dispara en el mismo instante que sus vecinos: de eso dependen los dispositivos nucleares.",
    ],
  },
  igniter: {
    about:
      "Un fósforo eléctrico: fuegos artificiales, motores de cohete, quemadores de caldera. Con un poco de corriente se prende fuego.",
    points: [
      "Arde lo bastante caliente para encender cualquier combustible que toque.",
      "Dibújalo pegado al tanque, o adentro.",
      "Hecho para combustible: para hacer estallar un explosivo, usa un detonador.",
    ],
  },
  heater: {
    about: "Un alambre de resistencia: el que se pone al rojo en tostadoras, secadores de pelo y estufas eléctricas.",
    points: [
      "Al rojo después de unos segundos con una batería.",
      "Enciende combustible y cierra un termostato, pero se funde si exageras.",
    ],
  },
  lamp: {
    about: "Una bombilla: convierte la corriente en luz, y una parte en calor.",
    points: [
      "Brilla con la corriente: una batería pequeña da una luz tenue.",
      "Una fotocelda cercana la ve, hasta que un golpe la rompe y queda apagada.",
    ],
  },
  electromagnet: {
    about:
      "Una bobina de cable de cobre que es un imán mientras la recorre la corriente: grúas de chatarra, cerraduras de puertas, parlantes. Apagado, suelta lo que tenía.",
    points: [
      "Atrae el acero y el hierro fundido mientras pasa la corriente.",
      "El aluminio, el cobre y el acero inoxidable no reaccionan. Úsalos para lo que deba quedarse en su lugar.",
      "El acero lo atrae con la misma fuerza: fíjalo a algo pesado.",
    ],
  },
  ground: {
    about: "Una estaca de cobre en la tierra: la salida más corta para cualquier corriente.",
    points: ["Pone en cortocircuito todo lo que la toca.", "Salva un circuito o lo mata, según dónde la pongas."],
  },
  impact_initiator: {
    about:
      "El disparador para dos piezas de metal fisible que se lanzan una contra otra. Se guarda sus neutrones hasta que se encuentran.",
    points: [
      "Callado hasta que algo lo aplasta: llévalo de un lado a otro cuanto quieras.",
      "Entonces emite una sola ráfaga breve de neutrones calientes. Eso es lo que pone en marcha la cadena.",
      "Ponlo donde se vayan a encontrar las piezas.",
    ],
  },
  fuze_inertia: {
    about:
      "Un percutor sujeto por un resorte: cuando el proyectil se detiene, el percutor sigue volando hasta su fulminante.",
    points: [
      "Espera una sacudida fuerte: el impacto la hace estallar.",
      "Un empujón lento no la dispara, por fuerte que sea.",
      "Haz que toque la carga que debe hacer estallar. Para que estalle más tarde, pon una pastilla de retardo entre las dos.",
    ],
  },
  delay_pellet: {
    about:
      "Un tramo corto de pólvora lenta entre la espoleta y la carga, que le da al proyectil tiempo de atravesar el muro y entrar en la habitación antes de estallar.",
    points: [
      "Arde de punta a punta una vez que la espoleta la enciende, y no detona.",
      "Su largo es el retardo: cuanto más larga la dibujes, más adentro llega el proyectil.",
      "Haz que una punta toque la espoleta y la otra, la carga. No lleva corriente: para eso los circuitos tienen la línea de retardo.",
    ],
  },
  fuze_heavy: {
    about:
      "Una espoleta de inercia para proyectiles de varias toneladas, como los del cañón Gustav. Un proyectil tan pesado frena con suavidad, hasta en el hormigón.",
    points: [
      "Muy sensible: estalla con un cuarto de la sacudida que necesita la espoleta de inercia común.",
      "En un proyectil pequeño, estalla con la primera chapa delgada.",
      "Haz que toque la carga, y después déjala en paz. La hace estallar una caída de uno o dos metros.",
    ],
  },
  explosive_d: {
    about:
      "Picrato de amonio, también llamado dunnita: el relleno de los proyectiles navales perforantes. Su talento es no estallar antes de tiempo.",
    points: [
      "Sobrevive a un golpe contra el blindaje que haría estallar rellenos más sensibles.",
      "Detona con una espoleta, o cuando pasa un rato muy caliente.",
      "Un poco más débil que el TNT.",
    ],
  },
  manual_switch: {
    about:
      "Un interruptor que accionas tú mismo, con el dedo. No le hace caso a un transmisor de radio: para eso está el receptor de radio.",
    points: [
      "Se cierra cuando pulsas el botón del rayo (o T).",
      "Queda cerrado el resto de la simulación.",
      "Conéctalo entre la batería y la carga.",
    ],
  },

  // Sci-fi
  bh_generator: {
    about: "Una máquina que no existe, y mejor así. Con energía, colapsa en un agujero negro.",
    points: [
      "Conéctalo a una batería a través de un interruptor o una línea de retardo. Directo a la batería, arranca enseguida.",
      "Cuanto más grande el dibujo, más grande el horizonte de sucesos.",
      "Tira de toda la escena y se traga lo que se acerca. Mientras caen, los restos encienden el disco de acreción.",
      "Dos de ellos giran uno alrededor del otro y se fusionan con una sacudida.",
    ],
  },
  neutronium: {
    about:
      "La materia de las estrellas de neutrones, que la gravedad ha comprimido hasta dejar solo neutrones, tan apretados que una cucharada pesaría como una montaña.",
    points: [
      "Destruye todo lo que golpea, blindaje incluido.",
      "Atrae los restos sueltos con su propia gravedad.",
      "Casi no pierde velocidad al atravesar: para él, el blindaje bien podría ser niebla.",
      "Desgarra un campo de fuerza.",
    ],
  },
  degenerate_matter: {
    about:
      "La materia de las enanas blancas, una prima más débil del neutronio: el Sol, metido en el tamaño de la Tierra.",
    points: [
      "Destruye lo que golpea, pero cada pedazo le cuesta cantidad de movimiento: se frena.",
      "Su gravedad atrae los restos con menos fuerza que la del neutronio.",
      "A baja velocidad solo toca: podrías ponerla sobre una mesa.",
    ],
  },
  laser_generator: {
    about:
      "Un láser mucho más fuerte que cualquiera real de su tamaño. Corta un canal recto a través de lo que se le ponga delante.",
    points: [
      "Conéctalo a una batería para un haz rojo, o a un generador de alta tensión para uno azul y muchísimo más fuerte.",
      "El haz sale por el lado opuesto al cable. El editor muestra hacia dónde apunta con una línea de puntos.",
      "El vidrio deja pasar el haz; un campo de fuerza lo detiene.",
    ],
  },
  plasma_generator: {
    about:
      "Dispara una bola de gas tan caliente que sus átomos se han deshecho. Los relámpagos están hechos de lo mismo.",
    points: [
      "Dale energía: dispara por el lado opuesto al cable.",
      "El pulso empuja, chamusca y funde lo que encuentra.",
      "Un pulso por simulación: después está agotado.",
    ],
  },
  gamma_generator: {
    about: "Una lámpara de rayos gamma, la radiación más dura que hay. Atraviesan casi todo, y lo dañan al pasar.",
    points: [
      "Mientras tiene energía, sale un cono de rayos por el lado opuesto al cable.",
      "Calienta lo que queda en el cono y lo deshace pedazo a pedazo. Los explosivos que haya en él estallan.",
      "Unos pocos centímetros de plomo hacen sombra: ponte ahí.",
      "Despierta al metal fisible: los rayos le arrancan neutrones calientes.",
    ],
  },
  antimatter: {
    about:
      "Materia con todas las cargas al revés. Los laboratorios reales hacen unos pocos átomos a la vez, y los mantienen bien lejos de todo.",
    points: [
      "El primer contacto hace estallar la pieza entera.",
      "Se aniquila con todo lo que la toca. Solo se salva el estabilizador elemental, así que solo él puede contenerla.",
      "La explosión borra lo que está cerca, lanza lejos el resto y hace estallar los explosivos.",
      "Fácil de reconocer: brilla en rosa mientras espera.",
      "Envuélvela por completo en un estabilizador elemental. No dejes huecos, ni siquiera hacia el suelo.",
    ],
  },
  elemental_stabilizer: {
    about:
      "Un material inventado: el único recipiente seguro para la antimateria y la materia extraña. También contiene el hiperácido.",
    points: [
      "Dibújalo como un frasco cerrado alrededor de lo que no deba tocar nada.",
      "La antimateria, la materia extraña y el hiperácido lo dejan en paz.",
      "Frágil: una bala lo agrieta, y entonces todo queda afuera.",
    ],
  },
  hyper_acid: {
    about: "Un ácido inventado que devora casi cualquier cosa. Nada lo contiene, salvo el estabilizador elemental.",
    points: [
      "Devora lo que toca, y después corre hacia lo siguiente.",
      "El metal se oxida y se agrieta con él. La carne muere, y las gotas le cavan túneles.",
      "Cada gota se agota tras unas cuantas veces su propio volumen.",
      "Lo que deja atrás: metal corroído y tejido necrótico.",
    ],
  },
  corroded_metal: {
    about: "Lo que el hiperácido deja del metal. Parece algo sacado del fondo del mar.",
    points: ["Frágil: se desmorona al tocarlo.", "Casi no soporta peso: una viga corroída se cae sola."],
  },
  necrotic_tissue: {
    about: "Carne muerta: lo que el hiperácido deja del tejido vivo.",
    points: ["Muy débil: se desgarra por su propio peso.", "Su color oscuro muestra hasta dónde ha llegado el ácido."],
  },
  field_generator: {
    about:
      "Una máquina inventada que se envuelve en un campo de fuerza. Lo que esté adentro cuando el campo se levanta está a salvo.",
    points: [
      "Conéctalo a una batería: el campo aguanta mientras dure la energía.",
      "Detiene lo que viene de afuera: proyectiles, haces, explosiones.",
      "Un golpe solo lo abolla. La abolladura se alisa sola.",
      "El neutronio, un agujero negro o un proyectil Alcubierre lo desgarran para siempre.",
    ],
  },
  fusion_core: {
    about:
      "Un pedazo del Sol en una caja, esperando a que lo enciendan. Cuando lo encienden, sus átomos se fusionan y adiós caja.",
    points: [
      "Fácil de encender: alcanza con la energía de una batería.",
      "También lo enciende la bola de fuego de un dispositivo nuclear o una explosión de antimateria.",
      "Su propia bola de fuego es más grande y más caliente que la de la antimateria.",
    ],
  },
  vacuum_generator: {
    about:
      "Una máquina inventada con una idea real detrás: el espacio vacío podría ser un falso vacío que algún día decaiga. Esta no lo deja al azar.",
    points: [
      "Solo necesita una batería: arranca apenas tiene energía.",
      "Abre una burbuja que borra todo lo que alcanza. Crece hasta haberse tragado la escena.",
      "Nada la detiene, ni siquiera un agujero negro.",
      "Su borde brilla en todos los colores, y la imagen a su alrededor se descompone como un video malo.",
    ],
  },
  warp_generator: {
    about:
      "Un motor inventado a partir de una idea real de la física: una burbuja de curvatura comprime el espacio de adelante y estira el de atrás. El cuerpo que va adentro simplemente se deja llevar.",
    points: [
      "Necesita una batería a bordo: dibuja los dos en el mismo cuerpo.",
      "Acelera el cuerpo entero en el que está dibujado, en la dirección que ya lleva.",
      "La burbuja colapsa para siempre cuando un impacto frena el cuerpo.",
      "La escena se ve azul por delante y roja por detrás: es el efecto Doppler.",
    ],
  },
  strange_matter: {
    about:
      "Materia hipotética de quarks sueltos, que quizá exista dentro de las estrellas de neutrones. Solo un estabilizador elemental la contiene.",
    points: [
      "Convierte lo que toca en más de sí misma.",
      "Se propaga a partir de un solo contacto: cuando un cuerpo se contagia, cae entero.",
      "Avanza en vetas, con chispas en el borde.",
      "Perdona a los circuitos y a la demás materia exótica.",
    ],
  },
  gold: {
    about:
      "Un metal amarillo que nunca se oxida: anillos, monedas, bóvedas de banco. Es mucho más pesado que el plomo.",
    points: [
      "Blando: se abolla y se estira en vez de agrietarse.",
      "Muy pesado: frena una bala de puro peso.",
      "De los mejores conductores de la electricidad.",
      "Una barra detiene más de lo que su espesor sugiere.",
    ],
  },
  diamond: {
    about:
      "Carbono bajo una presión enorme: anillos, cortavidrios, cabezas de perforación. Ningún material real es más duro.",
    points: [
      "Más duro que cualquier proyectil: hasta los núcleos duros se rompen contra él.",
      "Igual es frágil: un golpe fuerte lo hace añicos, en el juego lo mismo que en la vida real.",
      "Se prende fuego cuando se calienta lo suficiente, y arde como un carbón carísimo.",
      "No conduce electricidad, aunque reparte el calor mejor que cualquier metal.",
    ],
  },
  napalm: {
    about:
      "Gasolina espesada hasta hacerla gelatina: bombas incendiarias, lanzallamas. Un tratado internacional prohíbe usarlo contra civiles.",
    points: [
      "Pegajoso: se aferra a lo que toca y escurre despacio.",
      "Se prende fuego con facilidad, y se lleva la llama adonde se pegue.",
      "Arde mucho más tiempo que la gasolina.",
      "El agua no ayuda: sigue ardiendo.",
    ],
  },
  varnium: {
    about:
      "No es un material real: es un metal pesado y absurdamente fuerte, inventado para esta biblioteca. Úsalo cuando algo tenga que aguantar.",
    points: [
      "Detiene casi todo lo que le tiren.",
      "Se dobla muchísimo antes de desgarrarse.",
      "El fuego común no lo ablanda ni lo funde.",
      "Conduce electricidad, como cualquier metal honrado.",
    ],
  },
  kinetium: {
    about:
      "Un metal inventado que absorbe los golpes. Un momento después del último, devuelve la energía en un solo pulso.",
    points: [
      "El pulso lanza hacia atrás todo lo que tiene alrededor, no solo al atacante.",
      "El fuego común no lo ablanda.",
      "Muestra su carga: cuanto más ha absorbido, más rápido laten sus venas violetas.",
      "Necesita un golpe bastante fuerte: uno débil se escurre sin pulso.",
    ],
  },
  aegis_metal: {
    about:
      "Un metal inventado, tan liviano como el titanio y mucho más fuerte. Dibuja con él un escudo, o un casco entero.",
    points: [
      "Detiene más que cualquier blindaje real del mismo espesor.",
      "Un escudo hecho de él pesa más o menos la mitad que uno de acero.",
      "Se traga la sacudida de un golpe, y sigue duro en un fuego común.",
    ],
  },
  bedrock: {
    about:
      "La roca real que hay debajo de todo suelo, aquí vuelta irrompible. Tus propias ideas pueden apoyarse en ella con confianza.",
    points: [
      "Nada la rompe, la abolla, la mueve, la funde ni la quema.",
      "Ni siquiera el neutronio o la antimateria le dejan marca.",
      "Úsala para pisos, marcos y todo lo demás que deba quedarse donde está.",
    ],
  },
};
