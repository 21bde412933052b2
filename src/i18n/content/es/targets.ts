// The names and descriptions of the targets in Spanish.
import type { ContentTranslation } from "../../tables";

/**
 * Supplies target text by id through a plain property lookup, with nothing computed or changed at
 * load. Some entries, such as steel12 and rha50, carry only a name, so a reader must handle an
 * absent description. String keys mean a renamed target is not caught by the compiler: its old
 * text stays here and the new id finds undefined. Dimensions are written into the prose and need
 * editing by hand when a target changes; the T-34-85 text, for example, gets 90 mm from 45 mm /
 * cos 60°. Some descriptions lean on a neighbour, as circuit_fused does on circuit_short, so
 * reword such pairs together.
 */
export const TARGET_TEXTS_ES: Readonly<Record<string, ContentTranslation>> = {
  // Plates, blocks and fillings
  steel3: {
    name: "Placa de acero dulce 3 mm",
    description: "Chapa delgada: frena una bala de pistola, pero no la detiene.",
  },
  steel6: { name: "Placa de acero dulce 6 mm", description: "Resiste a una pistola, pero no a un fusil." },
  steel12: { name: "Placa de acero dulce 12 mm" },
  rha25: { name: "RHA 25 mm", description: "El blindaje lateral de un tanque ligero." },
  rha50: { name: "RHA 50 mm" },
  rha100: {
    name: "RHA 100 mm",
    description: "Tan grueso como el frente de un tanque pesado de los tiempos de la guerra.",
  },
  hha12: {
    name: "Acero de alta dureza 12 mm",
    description: "Lo bastante duro para romper balas, y lo bastante duro para agrietarse.",
  },
  al25: { name: "Aluminio 5083 25 mm", description: "El casco de un transporte blindado ligero." },
  titanium20: { name: "Titanio 20 mm" },
  copper20: { name: "Cobre 20 mm", description: "Metal blando que fluye alrededor del proyectil en vez de romperse." },
  lead30: { name: "Plomo 30 mm", description: "El más blando de los metales, y de los pesados." },
  glass6: { name: "Vidrio 6 mm", description: "El vidrio de una ventana cualquiera." },
  gold50: { name: "Placa de oro 50 mm", description: "Blando, pesadísimo y ninguna ganga como blindaje." },
  diamond30: { name: "Placa de diamante 30 mm", description: "No hay nada más duro, y aun así se hace añicos." },
  varnium100: { name: "Placa de varnium 100 mm", description: "Un metal inventado que casi nada atraviesa." },
  kinetium50: { name: "Placa de Kinetium 50 mm", description: "Absorbe el golpe y después lo devuelve." },
  laminated_glass: {
    name: "Vidrio laminado",
    description: "Dos vidrios con una capa de plástico en medio: se agrietan, pero siguen en una pieza.",
  },
  ceramic_backed: {
    name: "Cerámica + UHMWPE",
    description: "La cerámica rompe la bala, y la fibra de atrás atrapa los pedazos.",
  },
  composite_armor: {
    name: "Blindaje compuesto",
    description: "Acero, cerámica, aramida, y otra vez acero para lo que quede.",
  },
  spaced: {
    name: "Blindaje espaciado",
    description: "La primera placa desestabiliza el proyectil, y el hueco le da espacio para dar tumbos.",
  },
  car_door: {
    name: "Puerta de auto",
    description: "Dos chapas delgadas con aire en medio: solo sirve de refugio en las películas.",
  },
  sandbag_wall: {
    name: "Muro de sacos de arena",
    description: "La arena suelta absorbe lo que a la madera la atravesaría de lado a lado.",
  },
  vest: { name: "Chaleco sobre un torso", description: "Cerámica y fibra sobre un pecho de gelatina." },
  concrete150: { name: "Hormigón 150 mm", description: "Un muro de búnker delgado, de hormigón sin armar." },
  brick200: { name: "Muro de ladrillo 200 mm" },
  granite300: { name: "Granito 300 mm", description: "Un bloque de roca maciza." },
  wood200: { name: "Tronco de roble 200 mm" },
  ice120: { name: "Bloque de hielo 120 mm", description: "Un golpe, y se agrieta de lado a lado." },
  gelatin300: { name: "Gelatina balística 300 mm", description: "El bloque estándar de las pruebas de heridas." },
  soil300: { name: "Tierra compactada 300 mm" },
  era_block: {
    name: "Blindaje reactivo sobre RHA",
    description: "Explosivo entre dos placas duras, delante de 50 mm de RHA.",
  },
  fuel_cell: {
    name: "Tanque de combustible",
    description: "Diésel entre paredes delgadas de acero: primero gotea y después arde.",
  },
  water_cell: {
    name: "Tanque de agua",
    description: "El agua no tiene adónde ir, así que el impacto revienta el tanque desde adentro.",
  },
  napalm_cell: { name: "Tanque de napalm", description: "Lo que se derrama se pega a todo, y ahí arde." },
  ammo_rack: {
    name: "Estante de munición",
    description:
      "Cinco proyectiles entre una placa de blindaje y un panel de alivio suelto. Golpea uno con fuerza, y la munición se inflama; el panel deja salir el fuego.",
  },
  primed_charge: {
    name: "Carga con iniciador",
    description:
      "Un bloque de C-4 con una tira de iniciador polimérico en la cara. Golpea la tira: se enciende donde el C-4 solo no lo hace, y se lleva consigo el bloque entero.",
  },
  vehicle_side: {
    name: "Vehículo en corte",
    description:
      "Un transporte sencillo, abierto de un tajo: lugar para la tripulación detrás de la placa frontal, después los proyectiles, el tanque de combustible y el motor. Lo que salga mal depende de hasta dónde llegue el disparo.",
  },

  // Tanks
  t34_85: {
    name: "T-34-85",
    description:
      "La inclinación hizo famoso a este tanque: su placa frontal, de 45 mm a 60°, es tanto acero por atravesar como 90 mm en vertical, y los proyectiles ligeros rebotan en ella. El motor quema diésel, y la munición va en el piso, debajo de la tripulación.",
  },
  pz4h: {
    name: "Panzer IV Ausf. H",
    description:
      "Solo el frente del casco y la placa del conductor son fuertes: 80 mm de acero endurecido, pero casi vertical. En todo lo demás el blindaje es delgado. Hay gasolina debajo del piso, y la munición está en estantes alrededor de la tripulación.",
  },
  tiger_i: {
    name: "Tiger I",
    description:
      "Cien milímetros de acero vertical, sin inclinación que los ayude: el Tiger pagó su blindaje en peso. El motor se alimenta de gasolina, y la munición llena los salientes del casco a ambos lados de la tripulación.",
  },
  panther_g: {
    name: "Panther Ausf. G",
    description:
      "El frente inclinado, de 80 mm a 55°, frenaba a la mayoría de los cañones de su época, pero los costados delgados cedían ante casi todos. La torreta alta es el punto débil. El motor funciona con gasolina, y la munición va en los salientes laterales del casco.",
  },
  sherman_m4a3: {
    name: "M4A3 (76) W Sherman",
    description:
      "La W indica munición guardada en húmedo: los proyectiles pasaron de los salientes del casco a cajas rodeadas de agua en el piso. Antes, la mayoría de los Sherman alcanzados ardía; después, pocos. El glacis es de 63 mm a 47°, y el motor quema gasolina.",
  },
  is2: {
    name: "IS-2",
    description:
      "El cañón de 122 mm pega fuerte pero dispara despacio, porque se carga en dos tiempos: primero el proyectil, después la carga. Los dos se guardan por separado, en el piso. Al frente hay acero fundido, 120 mm a 60°; el motor es diésel.",
  },
  tiger2: {
    name: "Tiger II",
    description:
      "El Tigre Real. Su glacis inclinado tiene ciento cincuenta milímetros de espesor, el frente de la torreta ciento ochenta, y el largo cañón de 8,8 cm llega lejos. La caja de cambios está en el frente del casco, y hay munición en el nicho de la torreta, detrás de la tripulación.",
  },
  maus: {
    name: "Panzer VIII Maus",
    description:
      "Ciento ochenta y ocho toneladas: nunca se construyó un tanque más pesado. El diésel mueve dos generadores, y unos motores eléctricos hacen girar las orugas. Detrás del frente grueso, el conductor va encerrado en la parte delantera, lejos de la tripulación del cañón de 128 mm.",
  },
  t55: {
    name: "T-55",
    description:
      "Junto con el T-54, del que nació, se construyeron unos cien mil: ningún tanque ha sido más común. El casco es bajo, y los disparos rebotan en la torreta redonda de acero fundido. La munición está repartida por el compartimento de combate, y hasta en los tanques de combustible hay proyectiles.",
  },
  m103: {
    name: "M103",
    description:
      "Un tanque pesado estaba para matar a otros tanques pesados desde lejos, mientras los más ligeros hacían el resto. Su largo cañón de 120 mm recibe el proyectil y la carga en dos piezas, y necesita dos cargadores. El frente del casco y la torreta son de acero fundido, y el motor quema gasolina.",
  },
  m60a1: {
    name: "M60A1 Patton",
    description:
      "El casco y la torreta son de acero fundido, y el glacis tiene 109 mm a 65°. El comandante tiene una cúpula propia encima del cañón de 105 mm. La munición está en estantes en el compartimento de la tripulación, sin nada entre una y otra; el motor es diésel.",
  },
  t72: {
    name: "T-72",
    description:
      "El glacis es un emparedado de acero, fibra de vidrio y acero, 205 mm a 68°, en un casco muy bajo. Las cargas van en un carrusel en el piso, justo debajo de la tripulación. Cuando estallan, la torreta levanta vuelo.",
  },
  t72_era: {
    name: "T-72 con blindaje reactivo",
    description:
      "Un T-72 bajo un abrigo de ladrillos explosivos. El chorro de una carga hueca los hace estallar, y las placas que salen despedidas lo cortan en pedazos. Un dardo pesado pasa casi sin enterarse.",
  },
  m1a2: {
    name: "M1A2 Abrams",
    description:
      "Unos módulos de blindaje compuesto cubren el frente; los de las mejillas de la torreta llevan uranio empobrecido. La munición va en el nicho trasero, detrás de una puerta cortafuego y debajo de paneles de alivio: cuando arde, el fuego sale hacia arriba y no hacia adentro.",
  },
  merkava4: {
    name: "Merkava Mk 4",
    description:
      "Su diésel de 1.500 hp va adelante y protege a la tripulación: un disparo de frente tiene que pasar primero el glacis, el combustible y el motor. En el compartimento trasero, la munición va en recipientes a prueba de fuego.",
  },
  leopard2a6: {
    name: "Leopard 2A6",
    description:
      "Una punta de flecha plana, hecha de placas espaciadas, forma la cara de la torreta, y un cañón de 120 mm muy largo les da más velocidad a sus dardos. Parte de la munición va en el nicho, debajo de paneles de alivio, y el resto en el casco, donde nada deja salir el fuego.",
  },
  challenger2: {
    name: "Challenger 2",
    description:
      "El cañón se carga en dos partes, primero el proyectil y después la carga. Las cargas van en cajas rodeadas de agua, por debajo del anillo de la torreta. No hay paneles de alivio: lo que el agua no logra apagar arde adentro.",
  },
  bmp1: {
    name: "BMP-1",
    description:
      "Este transporte nada, y lo paga con el blindaje: diecinueve milímetros en el mejor de los casos detienen esquirlas y balas de fusil, nada más. Prueba con él los proyectiles de cañón automático.",
  },
  m113: {
    name: "M113",
    description:
      "Su casco es una caja soldada de placa de aluminio, de 38 mm de espesor. El aluminio no se desconcha como el acero: se desprende de la cara interior en láminas anchas.",
  },

  // Tanks that nobody built
  x_lontra: {
    name: "Nutria (experimental)",
    description:
      "Un tanque ligero que nunca se construyó. Su casco de aluminio es lo bastante liviano para viajar en avión, así que el cañón de 105 mm necesita un retroceso largo y un freno de boca. Lleva atornilladas placas de acero duro con aire detrás, y la munición va en una camisa de agua bajo el piso de la torreta.",
  },
  x_basilisco: {
    name: "Basilisco (experimental)",
    description:
      "Ningún ejército construyó jamás este tanque pesado. La cerámica detrás de una cara dura despedaza lo que la golpea. Toda la munición del cañón de 130 mm va en el nicho, lejos de la tripulación, detrás de una puerta y debajo de paneles de alivio.",
  },
  x_caudal_mk2: {
    name: "Caudal Mk II (experimental)",
    description:
      "El primer tanque experimental, dibujado de nuevo placa por placa. El casco es largo y bajo, y la torreta pequeña lleva un cañón de 120 mm que un cargador automático alimenta desde el nicho. El frente es de acero espaciado, sin nada de cerámica.",
  },
  x_ariete_mk2: {
    name: "Ariete Mk II (experimental)",
    description:
      "El tanque de referencia todo de acero, dibujado de nuevo: un glacis de cara dura, una torreta gruesa de acero fundido y un cañón de 130 mm con freno de boca. La munición va sin protección en el piso del casco. Es la vara con la que se miden los demás diseños.",
  },
  x_caudal: {
    name: "Caudal (experimental)",
    description:
      "Un glacis espaciado sin más ayuda, con una cara dura, aire y acero grueso, en un casco largo y bajo con una torreta muy pequeña.",
  },
  x_ferrolho: {
    name: "Cerrojo (experimental)",
    description:
      "Protege a su tripulación con la distribución: va sentada atrás, detrás de una cubierta delantera sin nada adentro. El precio es un vehículo mucho más largo que su contenido.",
  },
  x_ariete: {
    name: "Ariete (experimental)",
    description:
      "Acero grueso y nada más, la referencia para juzgar el blindaje espaciado y el inclinado. La munición va en el piso, y ningún panel de alivio deja salir el fuego.",
  },
  x_vespa: {
    name: "Avispa (experimental)",
    description:
      "Un casco de aluminio con una placa dura y delgada por delante, separada de él, y munición en los salientes laterales. El aluminio se desgarra y se calienta a su manera: compáralo con el acero.",
  },
  t34_85_varnium: {
    name: "T-34-85 (glacis de varnium)",
    description: "El T-34-85 con la placa frontal de varnium, ese metal que casi nada atraviesa.",
  },
  t34_85_kinetium: {
    name: "T-34-85 (glacis de Kinetium)",
    description: "El T-34-85 con la placa frontal de Kinetium, el metal que devuelve los golpes.",
  },

  // Vehicles
  car_classic_compact: {
    name: "Compacto clásico de motor trasero",
    description:
      "Un auto popular de dos puertas de los años 70, con un bóxer de cuatro cilindros enfriado por aire detrás del eje trasero, cortado a lo largo por el asiento del conductor. Mide 4,07 m de largo y 1,50 m de alto, con 2,40 m entre ejes. La rueda de repuesto y el tanque de gasolina de 41 L van bajo el capó delantero, el tablero es de acero sin acolchado, y la caja de cambios y el cárter son de magnesio. Los paneles están dibujados con 6 mm de espesor, contra menos de 1 mm en el auto real, para que no se desarmen en un celular, lo que hace la carrocería más rígida que la real.",
  },
  car_compact_hatch: {
    name: "Hatchback compacto",
    description:
      "Un auto pequeño de tres puertas con un cuatro cilindros transversal de 1,0 L adelante, cortado a lo largo por el asiento del conductor. Mide 3,69 m de largo y 1,45 m de alto, con 2,36 m entre ejes. La rueda de repuesto va en el compartimento del motor, detrás de este, y el tanque de gasolina de 50 L, bajo el asiento trasero. Los paneles están dibujados con 6 mm de espesor, contra menos de 1 mm en el auto real, para que no se desarmen en un celular, lo que hace la carrocería más rígida que la real.",
  },
  car_sedan: {
    name: "Sedán mediano",
    description:
      "Un sedán familiar de cuatro puertas, cortado a lo largo por el asiento del conductor. Mide 4,89 m de largo y 1,45 m de alto. El cuatro cilindros de 2,5 L va atravesado y se ve de punta, y el tanque de gasolina de 60 L va bajo el asiento trasero. Los paneles están dibujados con 6 mm de espesor, contra menos de 1 mm en el auto real, para que no se desarmen en un celular, lo que hace la carrocería más rígida que la real.",
  },
  van_classic: {
    name: "Furgoneta clásica",
    description:
      "Una furgoneta de nueve asientos y cabina adelantada: el conductor va sentado sobre el eje delantero, detrás de un frente plano, y el motor está atrás. Mide 4,51 m de largo y 2,04 m de alto, con 2,40 m entre ejes. Un cuatro cilindros de 1,4 L enfriado por agua y la caja de cambios van detrás del último asiento, bajo el piso de equipaje, con el tanque de 45 L delante del motor y el radiador en el frente. Los paneles están dibujados con 8 mm de espesor, contra menos de 1 mm en la furgoneta real, para que no se desarmen en un celular, así que aquí la carrocería es más rígida.",
  },
  pickup_midsize: {
    name: "Pickup de doble cabina",
    description:
      "Una camioneta de cuatro puertas sobre bastidor de largueros, cortada a lo largo por el asiento del conductor. Mide 5,34 m de largo y 1,82 m de alto. El diésel de cuatro cilindros y 2,8 L va a lo largo, el tanque de 80 L cuelga bajo el bastidor, y la caja abierta descansa sobre muelles de hojas. Los paneles están dibujados con 8 mm de espesor, contra menos de 1 mm en la real, así que aquí la carrocería es más rígida.",
  },
  suv_offroad: {
    name: "Todoterreno 4x4",
    description:
      "Un todoterreno de dos puertas sobre bastidor de largueros, cortado a lo largo por el asiento del conductor. Mide 4,24 m de largo con la rueda de repuesto y 1,87 m de alto, sobre neumáticos de 83 cm y ejes rígidos. Lo mueve un V6 de 3,6 L, una barra antivuelco se alza sobre los asientos, y el tanque de gasolina de 66 L cuelga bajo el bastidor. Los paneles están dibujados con 9 mm de espesor, contra cerca de 1 mm en el real, así que aquí la carrocería es más rígida.",
  },
  car_sports_coupe: {
    name: "Cupé deportivo de motor trasero",
    description:
      "Un cupé 2+2 bajo, cortado a lo largo por el asiento del conductor. Mide 4,52 m de largo y 1,30 m de alto, así que el conductor va bastante recostado. El bóxer biturbo de seis cilindros y 3,0 L cuelga detrás del eje trasero, y adelante están el maletero y el tanque de gasolina de 63 L. Los paneles están dibujados con 8 mm de espesor, contra cerca de 1 mm en el auto real, así que aquí la carrocería es más rígida.",
  },
  car_supercar: {
    name: "Superdeportivo V12 de motor central",
    description:
      "Una cuña biplaza, cortada a lo largo por el asiento del conductor. Mide 4,78 m de largo y apenas 1,14 m de alto: el conductor va muy abajo en el monocasco, el V12 de 6,5 L está detrás de él, y los tanques de gasolina, entre los dos. El monocasco de fibra de carbono está dibujado en fibra de vidrio y los paneles tienen 8 mm de espesor, así que la carrocería es más rígida que la del auto real.",
  },
  car_formula: {
    name: "Monoplaza de fórmula",
    description:
      "Un auto de carreras con efecto suelo, cortado por su línea central. Mide 5,6 m de largo, con 3,6 m entre ejes, y menos de un metro de alto. El piloto va casi acostado bajo el halo de titanio, con una bolsa de caucho para el combustible a la espalda y el V6 turbo de 1,6 L detrás de ella. La célula y los alerones de fibra de carbono están dibujados en fibra de vidrio y más gruesos que los reales, así que aquí el auto es más rígido.",
  },
  motorcycle_standard: {
    name: "Motocicleta urbana",
    description:
      "Una moto de calle de 160 cc, cortada por la mitad. Mide 2,03 m de largo y 1,09 m de alto. El monocilíndrico enfriado por aire cuelga en un cuadro de acero tipo diamante, bajo el tanque de gasolina de 16 L, y las ruedas son de 18 pulgadas. Los tubos y los paneles están dibujados más gruesos que los reales, así que aquí la moto es más rígida.",
  },
  bus_school: {
    name: "Autobús escolar",
    description:
      "Un autobús escolar convencional de capó corto, cortado a lo largo por el asiento del conductor. Mide 12,2 m de largo y 3,1 m de alto. El diésel de seis cilindros en línea y 6,7 L está delante del conductor, lo siguen doce filas de asientos acolchados de respaldo alto, y el tanque de 227 L cuelga detrás del eje trasero. Los paneles están dibujados con 20 mm de espesor, contra los reales de 1 a 2 mm, así que aquí la carrocería es más rígida.",
  },
  truck_tractor: {
    name: "Tractocamión",
    description:
      "Un tractocamión europeo de dos ejes con cabina dormitorio de techo alto, cortado a lo largo por el asiento del conductor y sin su remolque. Mide 5,7 m de largo y 3,8 m de alto. El diésel de seis cilindros en línea y 13 L está debajo de la cabina, hay una litera detrás del conductor, la quinta rueda va sobre el eje trasero y el tanque de diésel cuelga entre los ejes. Los paneles están dibujados con 16 mm de espesor, contra cerca de 1 mm en la chapa de la cabina real, así que la cabina es más rígida que la verdadera.",
  },
  tractor_farm: {
    name: "Tractor agrícola",
    description:
      "Un tractor mediano de doble tracción, cortado por la mitad, donde se sienta el conductor. Mide 4,9 m de largo y 2,95 m de alto hasta el techo de la cabina, sobre ruedas traseras de 1,85 m. El seis cilindros en línea de 6,8 L va bajo el capó largo, la caja de cambios y el eje trasero de hierro fundido son la columna vertebral, y atrás cuelga el enganche de tres puntos. Los paneles están dibujados con 16 mm de espesor, contra los reales de 1 a 2 mm, para que no se desarmen a este tamaño, y eso vuelve más rígida la carrocería.",
  },
  crawler_dozer: {
    name: "Topadora de orugas",
    description:
      "Una máquina de cuarenta toneladas, de la clase más grande, cortada donde se sienta el operador. Detrás de la hoja en U de 2 m, un seis cilindros en línea de 15,5 L y un convertidor de par ocupan el espacio entre las orugas. La cabina de vidrio descansa sobre soportes de caucho, con el depósito de combustible y el desgarrador detrás. Los paneles están dibujados con 25 mm de espesor para que no se desarmen a este tamaño.",
  },
  killdozer: {
    name: "Killdozer",
    description:
      "La topadora blindada que se abrió paso a través de Granby, Colorado, en 2004. Unas placas de acero con hormigón en medio, de más de 30 cm de espesor en algunas partes, encierran la cabina, el motor y el radiador. No tiene ventanas: el conductor iba en una cabina sellada con aire acondicionado, mirando por tres cámaras protegidas. Ni las balas de fusil ni las cargas explosivas le hicieron nada.",
  },
  plane_light: {
    name: "Avioneta de cuatro plazas",
    description:
      "Un avión de ala alta para escuela y turismo, cortado a lo largo por el asiento del piloto. Mide 8,28 m de largo y 2,72 m de alto. Un bóxer de cuatro cilindros y 180 hp hace girar la hélice, y el tanque de combustible va en la raíz del ala, encima de la cabina, con gasolina común en lugar de la de aviación. El revestimiento de aluminio está dibujado unas diez veces más grueso que los 0,6 mm reales, así que aquí la estructura es más rígida.",
  },
  humvee_m1151: {
    name: "Humvee M1151",
    description:
      "El vehículo artillado con blindaje reforzado, cortado a lo largo por el asiento del conductor. Mide 4,93 m de largo y 1,87 m de alto hasta el techo, con un V8 diésel de 6,5 L adelante. El parabrisas es de vidrio blindado grueso, el piso y el techo son de acero de blindaje, y el artillero va de pie en el anillo del techo con la ametralladora .50 detrás de su escudo. La carrocería de aluminio está dibujada con 10 mm de espesor, lo que la hace más rígida que la real.",
  },
  jet_f16c: {
    name: "F-16C Fighting Falcon",
    description:
      "El caza monomotor, cortado por su línea central. Mide 15,06 m de largo y 5,09 m de alto hasta la punta de la deriva. El piloto va recostado 30° en un asiento eyectable, bajo una cúpula de burbuja de policarbonato. Detrás de él, el combustible va encima de la toma de aire en forma de S, con diésel en lugar de queroseno de aviación, y un turbofán con poscombustión llena la cola. El revestimiento está dibujado varias veces más grueso que el real, así que aquí la estructura es más rígida.",
  },
  heli_ah64d: {
    name: "AH-64D Apache",
    description:
      "La versión Longbow, cortada a lo largo por los dos asientos blindados: el artillero abajo y adelante, el piloto más arriba, detrás de una pantalla antiexplosiones de policarbonato. La alúmina reemplaza al carburo de boro de los asientos. El rotor está dibujado entero: 14,6 m de diámetro, en un helicóptero de 17,7 m de largo. El cañón, la transmisión, dos tanques de combustible autosellantes con el compartimento de munición en medio y la viga de cola quedan en el corte; las dos turbinas, fuera de él. El revestimiento está dibujado con 17 mm de espesor, contra los reales de 1 a 2 mm, así que la estructura es más rígida que la verdadera.",
  },
  heli_mi24v: {
    name: "Mi-24V Hind",
    description:
      "El artillero y el piloto van detrás de parabrisas blindados y sobre un piso de titanio, encima de la torreta de la nariz con su ametralladora Yak-B de 12,7 mm. Detrás de ellos está la cabina de tropas, vacía, con combustible debajo y detrás. Uno de los turboejes TV3-117 está proyectado sobre el corte. El helicóptero mide 17,5 m de largo, 20,6 m con el rotor. El revestimiento está dibujado con 18 mm de espesor en vez de 1 a 2 mm, y eso vuelve más rígida la estructura.",
  },

  // People
  dummy_standing: {
    name: "Maniquí de pie",
    description:
      "Una persona de 1,75 m en corte sagital. Cada tejido, de la piel a la médula, tiene sus propias propiedades.",
  },
  dummy_sitting: {
    name: "Maniquí sentado",
    description:
      "La postura de un tripulante de torreta, 1,30 m del piso a la coronilla. El puesto del artillero de todos los tanques está construido alrededor de esta figura.",
  },
  dummy_reclined: {
    name: "Maniquí recostado (conductor)",
    description:
      "El conductor, echado hacia atrás como en un blindado bajo. Con 0,82 m de alto, esto es lo que cabe bajo el techo de un casco.",
  },
  dummy_vest: {
    name: "Maniquí con chaleco antibalas",
    description:
      "Una persona con chaleco portaplacas, con cerámica y su respaldo sobre el pecho. Dispara la misma munición contra el maniquí de pie para ver cuánto valen las placas.",
  },
  dummy_torso: {
    name: "Torso aislado",
    description:
      "Solo el tronco: costillas, esternón, columna segmentada, pulmón, corazón, hígado, bazo, riñón y las vueltas del intestino.",
  },
  dummy_head: {
    name: "Cabeza aislada",
    description:
      "Un cráneo de hueso cortical con cerebro, cerebelo y tronco encefálico. El hueso es la única parte del cuerpo que se comporta como un material de ingeniería.",
  },

  // Buildings and sites
  bunker_casemate: {
    name: "Casamata de artillería (Muro del Atlántico)",
    description:
      "Un búnker de artillería costera de 1943, cortado por la mitad. El muro frontal tiene dos metros de hormigón armado, el techo casi lo mismo, y una placa de blindaje cierra la tronera escalonada. Detrás hay un cañón de 5 cm y su estante de munición real, y una puerta hermética al gas lleva al cuarto de la dotación.",
  },
  house_furnished: {
    name: "Casa amueblada",
    description:
      "Una casa de ladrillo cortada del frente al fondo, con la sala, la cocina y el dormitorio amueblados bajo una losa de hormigón y un techo de tejas de barro. Hay de sobra a qué darle: el sofá, el televisor, el refrigerador lleno de comida, la estufa con su sartén, la cama y el ropero con la ropa.",
  },
  building_3storey: {
    name: "Edificio de tres pisos",
    description:
      "Un edificio pequeño de hormigón armado, cortado por la escalera. En la planta baja hay una panadería y la entrada, encima un departamento con sala y cocina, y en la última planta un dormitorio con balcón, un baño y un estudio. En la azotea están el tanque de agua, los equipos de aire acondicionado, una antena y un panel solar.",
  },
  safe_vault: {
    name: "Caja fuerte de joyería",
    description:
      "Una caja fuerte de pie, de la categoría que usan los joyeros, con paredes de acero y hormigón refractario. La puerta tiene 16 cm de espesor y lleva una placa endurecida contra taladros, pasadores que entran en el marco y un vidrio de seguridad que, al romperse, la bloquea para siempre. Adentro hay lingotes de oro, diamantes y efectivo.",
  },
  gas_station: {
    name: "Estación de servicio",
    description:
      "Una estación de servicio de barrio, cortada de la calle al fondo. Un depósito de doble pared de 30 mil litros, lleno de gasolina al 70%, está enterrado entre las dos islas de surtidores, con sus tubos de bombeo, de llenado y de ventilación; debajo del bordillo hay un separador de aceite. La tienda tiene un cajero automático con su caja fuerte, refrigeradores de bebidas y un rincón de café, y los cilindros de gas están en una jaula al fondo.",
  },
  power_substation: {
    name: "Subestación eléctrica",
    description:
      "Una subestación de distribución de 69 kV, cortada a lo largo de la línea. La línea entra por el pórtico y su cadena de aisladores, y la trampa de onda la mantiene con corriente. Pasa por el descargador de sobretensión, el seccionador, el disyuntor y el transformador de corriente, cada uno en su soporte de acero. El transformador de 10 MVA, con su aceite, núcleo, devanados, radiadores, tanque conservador y relé Buchholz, está delante de un muro cortafuego. En la caseta de control, un banco de baterías de verdad alimenta las lámparas del tablero, las del techo y los reflectores a través de dos fusibles, y todo el patio descansa sobre su malla de puesta a tierra.",
  },
  water_tower: {
    name: "Tanque de agua elevado",
    description:
      "Una torre de agua de acero, cortada por la mitad, con un depósito de 35 mil litros lleno al 85%. Se apoya en dos patas arriostradas, y entre ellas el tubo de subida está lleno de agua, con una junta de expansión y una válvula de compuerta en su foso. Una escalera con jaula lleva al balcón, y otra sube por la pared hasta la escotilla del techo, el respiradero, el pararrayos y la baliza. Un rebosadero baja por una pata, un indicador de flotador muestra el nivel, y la caseta de bombas está junto a la torre.",
  },
  office_glass_6: {
    name: "Edificio de oficinas de vidrio",
    description:
      "Un edificio de oficinas de seis pisos, cortado por el núcleo del ascensor, con losas mixtas sobre vigas de celosía, columnas de cajón y vidrio del suelo al techo en montantes de aluminio. Cada piso tiene cielo raso, ducto de aire y tubería de rociadores. De abajo arriba hay una recepción con puesto de vigilancia, oficinas abiertas, sala de reuniones, cocina, sala de servidores con suelo elevado y gas extintor, sala de directorio con caja fuerte, y baños. La cabina del ascensor cuelga de cables de acero desde la polea motriz, con el contrapeso al otro lado: corta los cables, y cae por el hueco. En la azotea están el aire acondicionado, el cuarto de máquinas del ascensor, el tanque de agua y la grúa para limpiar la fachada, cuya góndola cuelga delante del cuarto piso.",
  },
  aircraft_shelter: {
    name: "Refugio de aviones con un caza",
    description:
      "Un refugio reforzado para aviones, cortado a lo ancho, con un F-16C estacionado de costado sobre el suelo de hormigón. El arco es de 40 cm de hormigón armado sobre un revestimiento de acero corrugado. El caza muestra el radar, la cabina con un asiento eyectable vacío, la toma de aire en forma de S, el motor con poscombustión, el tren de aterrizaje y unos tanques de fuselaje con combustible de aviación, que aquí es diésel. Un carro de combustible bajo la nariz tiene la manguera en el punto de carga, con calzos en las ruedas y un cable de puesta a tierra hasta el suelo. Alrededor están el carro de herramientas, el de oxígeno, un banco de trabajo con su prensa, un extintor con ruedas y un tambor de aceite hidráulico, y del arco cuelgan lámparas.",
  },
  military_checkpoint: {
    name: "Puesto de control militar",
    description:
      "La entrada de una base militar, cortada a lo largo del camino. El tránsito se topa con una señal de alto, dos barreras New Jersey de hormigón en zigzag, púas para neumáticos, un reductor de velocidad y una barrera levadiza abierta. La caseta de guardia, de ladrillo, tiene una ventana antibalas de varias capas, un escritorio de radio y un estante de fusiles detrás de sus sacos de arena, y al lado hay un muro de gaviones lleno de tierra y coronado con alambre de navajas. La torre de vigilancia, de madera, lleva un parapeto de sacos de arena, una ametralladora, un reflector y una red de camuflaje. Detrás del muro en T de hormigón esperan cajas de munición de fusil de verdad y un generador diésel con su bidón, así que cuidado con adónde van las esquirlas.",
  },
  bunker: {
    name: "Búnker de hormigón",
    description:
      "Un muro de hormigón sencillo con una barra de acero adentro, y detrás un gabinete lleno de pólvora negra.",
  },

  // Nuclear devices
  crit_bare: {
    name: "Bloque de plutonio estable",
    description:
      "Un bloque de plutonio desnudo. Solo chisporrotea, hasta que lo comprimen o le llegan neutrones calientes.",
  },
  crit_reflected: {
    name: "Bloque de plutonio con iniciador",
    description:
      "Un bloque de plutonio en una envoltura de berilio, que le devuelve sus neutrones. Golpea el iniciador de la izquierda: al aplastarse, emite los neutrones calientes que ponen en marcha la cadena.",
  },
  chain_pair: {
    name: "Dos bloques de plutonio",
    description:
      "Dos bloques en reflectores, de los que solo el izquierdo tiene iniciador. Aplástalo y estalla el primer bloque; sus neutrones cruzan el hueco y encienden el segundo.",
  },
  crit_rod: {
    name: "Núcleo crítico con barra de control",
    description:
      "Un núcleo de uranio que una barra de carburo de boro mantiene callado. Un golpe en la punta de la barra aplasta el iniciador, y la cadena se desata antes de que la barra haya salido del núcleo.",
  },
  gun_device: {
    name: "Dispositivo de tipo cañón",
    description:
      "Un cañón corto con un proyectil de uranio en el tubo y una copa de uranio delante de la boca. Dispara una bala por la recámara abierta: enciende la carga, que empuja el proyectil hasta la copa.",
  },
  implosion_device: {
    name: "Dispositivo de implosión",
    description:
      "Una envoltura gruesa de C-4 alrededor de un núcleo pequeño de plutonio. Golpea la tira del frente: la envoltura detona y comprime el núcleo hasta que la cadena arranca.",
  },

  // Sci-fi devices
  circuit_field: {
    name: "Generador de campo de fuerza",
    description: "La batería levanta una burbuja alrededor del generador apenas empieza la simulación. Dispárale.",
  },
  circuit_fusion: {
    name: "Núcleo de fusión",
    description: "La línea de retardo te da unos milisegundos para mirar el núcleo antes de que se encienda.",
  },
  circuit_vacuum: {
    name: "Generador de falso vacío",
    description: "La señal recorre la línea de retardo, la burbuja se abre, y nada la detiene.",
  },
  fusion_block: {
    name: "Núcleo de fusión (sin cables)",
    description: "Un núcleo sin cables. Ponlo al lado de algo nuclear y deja que lo encienda la bola de fuego.",
  },
  jar_acid: {
    name: "Hiperácido en un estabilizador",
    description: "Rompe el estabilizador y el ácido se derrama sobre lo que haya debajo.",
  },
  jar_antimatter: {
    name: "Antimateria en un estabilizador",
    description: "Mientras el estabilizador esté entero, la antimateria no toca nada. Rómpelo.",
  },
  jar_strange: {
    name: "Materia extraña en un estabilizador",
    description:
      "La materia extraña convierte lo que toca en más de sí misma. El frasco es lo único que le impide empezar.",
  },
  circuit_laser: {
    name: "Láser con batería",
    description: "Con una batería, el láser da un haz rojo, hacia la derecha.",
  },
  circuit_laser_hv: {
    name: "Láser con alta tensión",
    description: "El mismo láser con alta tensión: el haz es azul, y mucho más fuerte.",
  },
  circuit_plasma: {
    name: "Generador de plasma",
    description: "Tras un breve retardo, sale un pulso de plasma hacia la derecha. No hay un segundo.",
  },
  circuit_gamma: {
    name: "Generador de rayos gamma",
    description:
      "Un cono de rayos gamma se abre hacia la derecha, y un bloque de plomo le hace sombra a una parte. Pon explosivos a la luz y a la sombra, y compara.",
  },
  circuit_blackhole_timed: {
    name: "Generador de agujero negro (con retardo)",
    description:
      "Una línea de retardo en lugar de un interruptor, así que el agujero se abre sin tu ayuda. Pon dos lado a lado: los agujeros giran uno alrededor del otro y se fusionan.",
  },
  circuit_blackhole: {
    name: "Generador de agujero negro",
    description: "Un toque en el interruptor, y el generador colapsa en un agujero negro.",
  },

  // Circuits
  circuit_crosstalk: {
    name: "Cable aislado contra cable desnudo",
    description:
      "Un solo toque da corriente a los dos cables: cable rojo aislado a lo largo de la placa de acero de arriba, cobre desnudo a lo largo de la de abajo. Cada placa lleva una lámpara, cada cable termina en una línea de retardo y una carga. El cobre deja su placa con corriente, y la lámpara que lleva encima se enciende; el cable rojo se guarda la corriente para sí.",
  },
  circuit_mine: {
    name: "Mina de presión",
    description: "Una placa de presión, una batería, un detonador y un bloque de TNT. Písala con algo pesado.",
  },
  circuit_delays: {
    name: "Tres retardos",
    description:
      "Un interruptor pone en marcha tres líneas de retardo de distinto largo, y las cargas estallan una tras otra.",
  },
  circuit_piezo: {
    name: "Espoleta piezoeléctrica",
    description:
      "Aquí no hay batería: el cristal del frente produce su propio pulso cuando se aplasta, y eso dispara el detonador que está al fondo de la carga.",
  },
  circuit_igniter: {
    name: "Ignitor en un tanque de combustible",
    description: "Un ignitor cuelga en un tanque de gasolina, a un toque de distancia de su batería.",
  },
  circuit_ebw: {
    name: "Capacitor contra batería",
    description:
      "Dos detonadores EBW, cada uno con su interruptor y su fuente. El del capacitor se dispara; el de la batería, nunca.",
  },
  circuit_radio: {
    name: "Detonación por radio",
    description:
      "No hay cable entre las dos mitades. Un toque a la izquierda da energía al transmisor, y el receptor de la derecha dispara la carga.",
  },
  circuit_magmine: {
    name: "Mina magnética",
    description: "A esta no hace falta tocarla: el acero que pasa cerca cierra el sensor.",
  },
  circuit_fuze: {
    name: "Espoleta de contacto",
    description:
      "Dos láminas de cobre con un aislante en medio. Una bala que atraviesa las dos las une, y el capacitor dispara el detonador.",
  },
  circuit_spark: {
    name: "Chispa sobre gasolina",
    description: "La alta tensión salta un hueco de 4 mm sobre una bandeja abierta de gasolina.",
  },
  circuit_eye: {
    name: "Ojo eléctrico",
    description:
      "Una lámpara alumbra una fotocelda a un palmo de distancia. Enciéndela, y la fotocelda dispara la carga que tiene detrás.",
  },
  circuit_short: {
    name: "Cortocircuito",
    description: "Una barra de cobre conecta la batería a tierra. La batería se calienta, y después arde.",
  },
  circuit_fused: {
    name: "Cortocircuito con fusible",
    description: "El mismo cortocircuito con un fusible en la barra, que se quema y salva la batería.",
  },
};
