// The names and descriptions of the targets in Spanish.
import type { ContentTranslation } from "../../tables";

export const TARGET_TEXTS_ES: Readonly<Record<string, ContentTranslation>> = {
  // Plates, blocks and fillings
  steel3: {
    name: "Placa de acero dulce 3 mm",
    description: "Chapa delgada: frena una bala de pistola, pero no la detiene.",
  },
  steel6: { name: "Placa de acero dulce 6 mm", description: "Detiene a una pistola, pero no a un fusil." },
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
    description: "La primera placa perturba el proyectil, y el hueco le da espacio para dar tumbos.",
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
  concrete150: { name: "Hormigón 150 mm", description: "Un muro de búnker delgado y sin armadura." },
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
    name: "Carga cebada",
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
      "Solo la nariz y la placa del conductor son fuertes: 80 mm de acero endurecido, pero casi vertical. En todo lo demás el blindaje es delgado. Hay gasolina debajo del piso, y la munición está en estantes alrededor de la tripulación.",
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
      "El Tigre Real. Su glacis inclinado tiene ciento cincuenta milímetros de espesor, el frente de la torreta ciento ochenta, y el largo cañón de 8,8 cm llega lejos. La caja de cambios está en la nariz, y hay munición en el nicho de la torreta, detrás de la tripulación.",
  },
  maus: {
    name: "Panzer VIII Maus",
    description:
      "Ciento ochenta y ocho toneladas: nunca se construyó un tanque más pesado. El diésel mueve dos generadores, y unos motores eléctricos hacen girar las orugas. Detrás del frente grueso, el conductor va encerrado en la nariz, lejos de la tripulación del cañón de 128 mm.",
  },
  t55: {
    name: "T-55",
    description:
      "Junto con el T-54, del que nació, se construyeron unos cien mil: ningún tanque ha sido más común. El casco es bajo, y los disparos rebotan en la torreta redonda de acero fundido. La munición está repartida por el compartimento de combate, y hasta en los tanques de combustible hay proyectiles.",
  },
  m103: {
    name: "M103",
    description:
      "Un tanque pesado estaba para matar a otros tanques pesados desde lejos, mientras los más ligeros hacían el resto. Su largo cañón de 120 mm recibe el proyectil y la carga en dos piezas, y necesita dos cargadores. La nariz y la torreta son de acero fundido, y el motor quema gasolina.",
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
      "Su diésel de 1.500 hp va adelante y protege a la tripulación: un disparo por la nariz tiene que pasar primero el glacis, el combustible y el motor. En el compartimento trasero, la munición va en recipientes a prueba de fuego.",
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
      "Su casco es una caja soldada de placa de aluminio, de 38 mm de espesor. El aluminio no se desconcha como el acero: se desprende de la cara interior en escamas anchas.",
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
      "Un casco de aluminio con una placa dura y delgada separada por delante, y munición en los salientes laterales. El aluminio se desgarra y se calienta a su manera: compáralo con el acero.",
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
      "Una furgoneta de nueve asientos y cabina adelantada: el conductor va sentado sobre el eje delantero, detrás de una nariz plana, y el motor está atrás. Mide 4,51 m de largo y 2,04 m de alto, con 2,40 m entre ejes. Un cuatro cilindros de 1,4 L enfriado por agua y la caja de cambios van detrás del último asiento, bajo el piso de equipaje, con el tanque de 45 L delante del motor y el radiador en la nariz. Los paneles están dibujados con 8 mm de espesor, contra menos de 1 mm en la furgoneta real, para que no se desarmen en un celular, así que aquí la carrocería es más rígida.",
  },
  pickup_midsize: {
    name: "Pickup de doble cabina",
    description:
      "Una camioneta de cuatro puertas sobre bastidor de largueros, cortada a lo largo por el asiento del conductor. Mide 5,34 m de largo y 1,82 m de alto. El diésel de cuatro cilindros y 2,8 L va a lo largo, el tanque de 80 L cuelga bajo el bastidor, y la caja abierta descansa sobre ballestas. Los paneles están dibujados con 8 mm de espesor, contra menos de 1 mm en la real, así que aquí la carrocería es más rígida.",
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
      "Un auto de carreras con efecto suelo, cortado por su línea central. Mide 5,6 m de largo, con 3,6 m entre ejes, y menos de un metro de alto. El conductor va casi acostado bajo el halo de titanio, con una bolsa de caucho para el combustible a la espalda y el V6 turbo de 1,6 L detrás de ella. La célula y los alerones de fibra de carbono están dibujados en fibra de vidrio y más gruesos que los reales, así que aquí el auto es más rígido.",
  },
  motorcycle_standard: {
    name: "Motocicleta urbana",
    description:
      "Una moto de calle de 160 cc, cortada por la mitad. Mide 2,03 m de largo y 1,09 m de alto. El monocilíndrico enfriado por aire cuelga en un cuadro de acero tipo diamante, bajo el tanque de gasolina de 16 L, y las ruedas son de 18 pulgadas. Los tubos y los paneles están dibujados más gruesos que los reales, así que aquí la moto es más rígida.",
  },
};
