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
};
