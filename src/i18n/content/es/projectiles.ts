// The names, descriptions and penetration notes of the projectiles in Spanish.
import type { ContentTranslation } from "../../tables";

/**
 * Maps projectile ids to display text, so a reader indexes the table by id and gets plain strings
 * with no logic run. The key must match the id used elsewhere exactly; because the key type is any
 * string, the compiler accepts a misspelt or missing id, and that lookup yields undefined at run
 * time. Ids that start with a digit, such as "9mm_fmj", need quotes, while apfsds_120 does not.
 * penetrationNote is set only on some entries, so readers must cope without it. Jet-only and whole
 * rounds are separate entries, as with rpg7 and rpg7_full. Figures inside the sentences are fixed
 * text and follow no simulation value.
 */
export const PROJECTILE_TEXTS_ES: Readonly<Record<string, ContentTranslation>> = {
  "9mm_fmj": {
    name: "9×19 mm FMJ",
    description: "Núcleo de plomo en camisa de cobre: la munición común de pistolas y subfusiles.",
  },
  "9mm_jhp": {
    name: "9 mm punta hueca",
    description:
      "Plomo en camisa de cobre, con la punta hueca. La carne abre la punta, y la bala gasta ahí su energía en vez de seguir de largo.",
  },
  "45acp": { name: ".45 ACP", description: "Pesada y lenta: una bala gruesa de plomo en camisa de cobre, a 255 m/s." },
  "22lr": { name: ".22 LR", description: "Plomo desnudo, 2,6 g en total, para practicar y para las latas." },
  "556_m855": {
    name: "5,56 mm M855",
    description: "La munición habitual de los fusiles de la OTAN, con una punta de acero delante del plomo.",
  },
  "762x39": {
    name: "7,62×39 mm M43",
    description: "La munición del Kalashnikov. El núcleo es de acero dulce, que salía más barato que el plomo.",
  },
  "762x51": {
    name: "7,62×51 mm M80",
    description: "Núcleo de plomo en camisa de cobre, para las ametralladoras y los tiradores selectos de la OTAN.",
  },
  "762_api": {
    name: "7,62 mm perforante",
    description:
      "Acero templado donde otras balas llevan plomo. Atraviesa placas contra las que esas solo se aplastan.",
  },
  "338_lapua": {
    name: ".338 Lapua Magnum",
    description:
      "Hecha para fusiles de largo alcance. En 2009, un francotirador británico acertó con ella dos veces seguidas en Afganistán, a 2475 m.",
  },
  "50bmg": {
    name: ".50 BMG M2",
    description: "Munición de ametralladora pesada con núcleo de acero dulce. Pesa lo que cinco balas de fusil.",
  },
  "50bmg_m33": {
    name: ".50 BMG M33 común",
    description:
      "La bala común que vino después, un poco más ligera y más rápida que la M2. El núcleo vuelve a ser de acero dulce.",
  },
  "50bmg_m8": {
    name: ".50 BMG M8 perforante incendiaria",
    description:
      "Núcleo de acero duro con una carga incendiaria delante. El golpe contra el blindaje enciende la punta, y el núcleo sigue.",
    penetrationNote: "100 m",
  },
  "50bmg_m1": {
    name: ".50 BMG M1 incendiaria",
    description:
      "Punta incendiaria con plomo detrás, hecha para prender fuego a los tanques de combustible de los aviones.",
  },
  "50bmg_mk211": {
    name: ".50 BMG Mk 211 Raufoss",
    description:
      "Copa de acero con un penetrador de tungsteno, y en la punta, explosivo entre dos cargas incendiarias. No lleva espoleta: la enciende el impacto.",
    penetrationNote: "100 m",
  },
  "50bmg_slap": {
    name: ".50 BMG M903 SLAP",
    description:
      "Penetrador de tungsteno de 7,62 mm que dejó su sabot en la boca del cañón. Dispara una .50 común contra la misma placa y compara.",
    penetrationNote: "1500 m, acero de alta dureza",
  },
  "127x108_b32": {
    name: "12,7×108 mm B-32 perforante incendiaria",
    description: "La equivalente soviética de la .50: un núcleo de acero duro detrás de una punta incendiaria.",
    penetrationNote: "100 m",
  },
  "145_api": {
    name: "14,5 mm perforante",
    description:
      "Núcleo de acero duro contra blindaje ligero. Se hizo para los fusiles antitanque y los sobrevivió en las ametralladoras pesadas.",
  },
  "20mm_ap": {
    name: "20 mm perforante",
    description: "Acero duro macizo, sin carga, para aviones y cañones antitanque ligeros.",
  },
  "30mm_apds": {
    name: "30 mm APDS",
    description:
      "Núcleo delgado de tungsteno en un portador de aleación ligera. El proyectil es ligero y rápido; contra el blindaje, el portador se queda atrás y el núcleo sigue solo.",
  },
  apfsds_120: {
    name: "120 mm APFSDS",
    description:
      "Dardo de tungsteno con aletas y una cofia ligera. El sabot que llenaba el cañón a su alrededor se desprendió en la boca.",
  },
  apfsds_du: {
    name: "125 mm APFSDS (uranio)",
    description:
      "Dardo de uranio empobrecido para el cañón del T-72. El uranio se mantiene afilado mientras se gasta, y sus esquirlas arden.",
  },
  heat_jet: {
    name: "Chorro genérico de carga hueca",
    description: "El chorro de cobre solo, tal como lo forma una carga de 100 mm.",
  },

  // Tank guns of the Second World War
  apcbc_75_kwk40: {
    name: "75 mm PzGr 39 (KwK 40)",
    description:
      "El proyectil estándar del Panzer IV. Una cofia dura protege la punta contra el blindaje, y una espoleta de base dispara la pequeña carga cuando el proyectil ya está del otro lado.",
    penetrationNote: "1000 m, 0 grados",
  },
  apcbc_75_kwk42: {
    name: "75 mm PzGr 39/42 (Panther)",
    description:
      "El proyectil del Panzer IV, pero desde el cañón más largo del Panther: 40 mm más de blindaje a 1000 m.",
    penetrationNote: "1000 m, 0 grados",
  },
  apcr_75: {
    name: "75 mm PzGr 40/42 (Panther, núcleo de tungsteno)",
    description:
      "Núcleo de carburo de tungsteno en un cuerpo de acero dulce, sin carga. El tungsteno escaseaba, y pocas tripulaciones recibieron más de un puñado.",
    penetrationNote: "1000 m, 0 grados",
  },
  apcbc_76_m62: {
    name: "76 mm M62 APCBC (Sherman)",
    description: "Proyectil con cofia de los Sherman posteriores, con una carga que estalla adentro del objetivo.",
    penetrationNote: "1000 m, 0 grados",
  },
  apcbc_85_br365: {
    name: "85 mm BR-365 (T-34-85)",
    description:
      "Proyectil del T-34-85. Su punta roma muerde el blindaje inclinado en vez de rebotar; la cofia ligera que la cubre solo está para el aire.",
    penetrationNote: "1000 m, 0 grados",
  },
  apcbc_88_pzgr39: {
    name: "88 mm PzGr 39 (Tiger I)",
    description:
      "Proyectil con cofia del Tiger I, con una carga pequeña. En 1942 casi ningún tanque aguantaba de frente sus 10,2 kg.",
    penetrationNote: "1000 m, 0 grados",
  },
  ap_122_br471: {
    name: "122 mm BR-471 (IS-2)",
    description:
      "Veinticinco kilogramos de punta aguda y sin cofias, desde el cañón del IS-2. Lo que no atraviesa, muchas veces lo agrieta.",
    penetrationNote: "1000 m, 0 grados",
  },
  apds_17pdr: {
    name: "17 libras APDS (Sherman Firefly)",
    description:
      "Núcleo de carburo en un portador de aleación ligera. Con él, un Sherman Firefly podía enfrentarse a un Tiger de frente.",
    penetrationNote: "1000 m, 0 grados",
  },
  apcbc_88_kwk43: {
    name: "88 mm PzGr 39/43 (Tiger II, L/71)",
    description:
      "El 88 más largo de la guerra, con más de seis metros de tubo, hace pasar el proyectil del Tiger I por otros 66 mm de blindaje.",
    penetrationNote: "1000 m, 0 grados",
  },
  apcr_88_pzgr40: {
    name: "88 mm PzGr 40/43 (núcleo de tungsteno)",
    description: "Núcleo de carburo, sin carga. Atravesaba cualquier tanque aliado, pero se fabricaron pocos.",
    penetrationNote: "1000 m, 0 grados",
  },
  panzerfaust: {
    name: "Panzerfaust 60 (chorro)",
    description: "El chorro de cobre solo, de un arma que se disparaba una vez y se tiraba.",
    penetrationNote: "estático, 0 grados",
  },
  efp_skeet: {
    name: "Proyectil EFP (Skeet)",
    description:
      "Plato de cobre que la explosión plegó hasta hacerlo proyectil. A diferencia de un chorro, sigue entero durante decenas de metros, y por eso el Skeet lo dispara desde el aire contra el techo delgado de un tanque.",
    penetrationNote: "estimada",
  },
  warp_shell: {
    name: "Proyectil Alcubierre",
    description:
      "Batería, línea de retardo y generador Alcubierre en un cuerpo de tungsteno. El motor arranca a los dos milisegundos de vuelo.",
  },
  laser_shell: {
    name: "Proyectil láser",
    description:
      "Láser de alto voltaje que dispara por la punta. Dale algo de giro al proyectil, y el haz barre todo lo que tiene alrededor.",
  },
  bazooka: {
    name: "Bazooka M6A3 (chorro)",
    description:
      "El chorro de cobre solo. El cohete de 2,36 pulgadas le puso una carga hueca al hombro a la infantería.",
    penetrationNote: "estático, 0 grados",
  },

  // Later guns, rockets and missiles
  ap_100_br412: {
    name: "100 mm BR-412D (T-55)",
    description: "Proyectil con cofia y una carga pequeña, lo mejor que tuvo el T-55 antes de recibir dardos.",
    penetrationNote: "1000 m, 0 grados",
  },
  apc_16in_mk8: {
    name: "16 pulgadas Mk 8 APC (USS Iowa)",
    description:
      "Los cañones del USS Iowa disparan un proyectil de 1,2 toneladas. En el mar, su espoleta de base espera un treintavo de segundo, hasta que el proyectil esté bien adentro del barco; aquí es más rápida.",
    penetrationNote: "cerca de 1 km, fórmula naval de EE. UU., blindaje de cara dura",
  },
  api_30_pgu14: {
    name: "30 mm PGU-14/B perforante incendiario (A-10)",
    description:
      "Núcleo de uranio empobrecido en un cuerpo de aleación ligera. El cañón del A-10 dispara 65 por segundo.",
    penetrationNote: "600 m, 30 grados",
  },
  apds_105_l52: {
    name: "105 mm L28A1 APDS",
    description: "Núcleo de tungsteno en un sabot, disparado por el Centurion y el Leopard 1.",
    penetrationNote: "1000 m, 0 grados",
  },
  apfsds_105_m735: {
    name: "105 mm M735 APFSDS",
    description: "Tungsteno en una funda de acero: el primer dardo con aletas del Ejército de EE. UU.",
    penetrationNote: "1000 m, 0 grados",
  },
  apfsds_105_m833: {
    name: "105 mm M833 APFSDS (uranio)",
    description: "Dardo de uranio para el M60 y los primeros Abrams.",
    penetrationNote: "2000 m, 0 grados",
  },
  heat_105_m456: {
    name: "105 mm M456 HEAT (chorro)",
    description: "El chorro de cobre solo, tal como lo forma el proyectil del tanque en el momento del impacto.",
    penetrationNote: "estático, 0 grados",
  },
  rpg7: {
    name: "RPG-7 PG-7VL (chorro)",
    description: "El chorro de cobre solo, que atraviesa medio metro de acero. El lanzador pesa 7 kg.",
    penetrationNote: "estático, 0 grados",
  },
  hesh_120_l31: {
    name: "120 mm L31 HESH",
    description:
      "El proyectil del Challenger aplasta explosivo plástico contra la placa y después lo detona. Por fuera la placa queda entera, mientras su cara interior sale volando en pedazos.",
    penetrationNote: "sin perforación: desconcha por dentro",
  },
  apfsds_120_m829a3: {
    name: "120 mm M829A3 (uranio)",
    description: "Barra larga de uranio del Abrams. La punta de acero va primero, para que pase el blindaje reactivo.",
    penetrationNote: "2000 m, 0 grados",
  },
  apfsds_120_dm63: {
    name: "120 mm DM63 (tungsteno)",
    description: "Dardo de tungsteno que le saca todo el jugo al cañón más largo del Leopard 2A6.",
    penetrationNote: "2000 m, 0 grados",
  },
  apfsds_125_3bm42: {
    name: "125 mm 3BM42 Mango",
    description: "Dos piezas de tungsteno, una detrás de la otra, en una funda de acero.",
    penetrationNote: "2000 m, 0 grados",
  },
  apfsds_125_3bm60: {
    name: "125 mm 3BM60 Svinets-2",
    description:
      "Dardo de tungsteno del T-90 y de los T-72 modernizados. En el cargador automático de los más viejos no cabe.",
    penetrationNote: "2000 m, 0 grados",
  },
  apfsds_125_vacuum: {
    name: "125 mm 3BM70 Vacuum-2 (tungsteno)",
    description: "El dardo ruso más largo, hecho para el cañón 2A82 del Armata.",
    penetrationNote: "estimado, 2000 m",
  },
  apfsds_130_rh: {
    name: "130 mm Rheinmetall (cañón del futuro)",
    description: "Un metro de tungsteno para un cañón que todavía está a prueba. Sus cifras son estimaciones.",
    penetrationNote: "estimado, 2000 m",
  },
  apfsds_140_nato: {
    name: "140 mm experimental (OTAN)",
    description:
      "En los últimos años de la Guerra Fría, la OTAN probó cañones de 140 mm contra el próximo tanque soviético. Nunca llegaron ni el tanque ni los cañones.",
    penetrationNote: "estimado, 2000 m",
  },
  javelin: {
    name: "Javelin (chorro de la ojiva en tándem)",
    description: "El chorro principal solo. La carga precursora ya se ocupó del blindaje reactivo.",
    penetrationNote: "detrás de la carga precursora",
  },
  rpg29: {
    name: "RPG-29 Vampir PG-29V (chorro en tándem)",
    description: "El chorro principal solo, tal como llega detrás del de la carga precursora.",
    penetrationNote: "detrás de la carga precursora",
  },
  heat_mp_120: {
    name: "120 mm M830 HEAT (chorro)",
    description:
      "El chorro de cobre solo, de un proyectil multipropósito: el Abrams lo dispara contra tanques y contra muros.",
    penetrationNote: "estático, 0 grados",
  },
  apfsds_30_mk258: {
    name: "30 mm Mk258 APFSDS",
    description:
      "Dardo de tungsteno como el de un cañón de tanque, pero para un cañón automático, que dispara varios por segundo.",
    penetrationNote: "1000 m, 0 grados",
  },
  apds_25_m791: {
    name: "25 mm M791 APDS (Bradley)",
    description: "Núcleo de tungsteno en un sabot, con el que el Bradley dispara a otros blindados ligeros.",
    penetrationNote: "1000 m, 0 grados",
  },

  // Shot, balls and simple things
  slug_12ga: {
    name: "Proyectil único de calibre 12",
    description:
      "Un solo proyectil de plomo en lugar de las postas. La base hueca le deja el peso adelante, y así vuela derecho.",
  },
  buckshot_00: {
    name: "Postas 00 de calibre 12",
    description: "Nueve bolas de plomo que salen del cañón en una sola carga.",
  },
  buckshot: { name: "Bola de plomo de 8,4 mm", description: "Una de las nueve bolas de un cartucho de postas." },
  musket: { name: "Bala de mosquete", description: "Bola de plomo blando." },
  cannonball: {
    name: "Bala de cañón de hierro",
    description: "Hierro forjado y nada de carga: lo que hace, lo hace su peso.",
  },
  ball_bearing: { name: "Bola de rodamiento de 10 mm", description: "Bola de acero duro de 4 g." },
  steel_ball_20: {
    name: "Bola de acero de 20 mm",
    description: "Bola de acero duro de 33 g. Úsala para probar un circuito.",
  },
  railgun: {
    name: "Proyectil de railgun",
    description: "Cilindro de tungsteno a 2,5 km/s, una velocidad que ninguna pólvora podría darle.",
  },
  neutronium_slug: {
    name: "Proyectil de neutronio",
    description: "Dardo de materia de estrella de neutrones. Atraviesa cualquier cosa y casi no se frena.",
  },
  antimatter_shell: {
    name: "Proyectil de antimateria",
    description: "Antimateria en una camisa de estabilizador. Una vez afuera, se aniquila con todo lo que toca.",
  },
  strange_shell: {
    name: "Proyectil de materia extraña",
    description:
      "Materia extraña en una camisa de estabilizador. Cuando la camisa se rompe, el resto de la materia también se vuelve extraña.",
  },
  acid_pour: {
    name: "Chorro de hiperácido",
    description: "Cae sobre el objetivo desde arriba y se abre paso hacia abajo a mordiscos.",
  },
  acid_trickle: { name: "Hilo de hiperácido", description: "El mismo chorro, pero más fino." },
  acid_shell: {
    name: "Proyectil de hiperácido",
    description: "Hiperácido en una camisa de estabilizador, la única materia que deja en paz.",
  },
  degenerate_slug: {
    name: "Proyectil de materia degenerada",
    description: "Destruye lo que encuentra, y mientras lo hace se frena.",
  },
  meteor: {
    name: "Meteorito de piedra",
    description: "Granito a 4 km/s. A esa velocidad, casi no importa que solo sea piedra.",
  },
  arrow: {
    name: "Virote con punta de acero",
    description: "Asta de roble con punta de acero, como la que dispara una ballesta.",
  },

  // High explosive
  he_shell: {
    name: "Proyectil HE de 30 mm",
    description:
      "Proyectil de cañón automático: un cuerpo delgado de acero lleno de explosivo, una banda de forzamiento de cobre y una espoleta de nariz que se dispara con lo primero que toca.",
  },
  he_shell_105: {
    name: "Proyectil HE de 105 mm",
    description:
      "Proyectil explosivo para un tanque o una pieza de campaña. Una carga de refuerzo detrás de la espoleta de nariz asegura que estalle la carga entera.",
  },
  he_155_m107: {
    name: "155 mm M107 explosivo",
    description:
      "Durante décadas, el proyectil estándar de los obuses occidentales: un cuerpo de acero relleno de TNT. Estalla en unas dos mil esquirlas.",
  },
  he_125_3of26: {
    name: "125 mm 3OF26 explosivo de fragmentación",
    description:
      "Proyectil explosivo para el cañón de ánima lisa del T-72. Sin estrías que lo hagan girar, necesita aletas para volar con la punta por delante.",
  },
  mortar_81_m821: {
    name: "Mortero 81 mm M821",
    description:
      "Granada con aletas que se deja caer por el tubo y vuelve a salir, a 250 m/s como máximo. Cae en picada, detrás de los muros y dentro de las trincheras, y la espoleta de nariz la dispara al llegar al suelo.",
  },
  grenade_f1: {
    name: "Granada de mano F-1",
    description:
      "Hierro fundido con ranuras alrededor de una carga de TNT. La espoleta real arde tres o cuatro segundos; esta granada estalla apenas golpea algo.",
  },
  gustav_800: {
    name: "800 mm Schwerer Gustav contra hormigón",
    description:
      "Siete toneladas contra fortalezas, con una espoleta de base que espera hasta que el proyectil esté adentro. Su cañón ferroviario disparó 48 proyectiles en Sebastopol en 1942.",
    penetrationNote: "acero; o 7 m de hormigón armado",
  },
  gustav_800_he: {
    name: "800 mm Schwerer Gustav explosivo",
    description:
      "El proyectil más liviano del mismo cañón, con 4,8 toneladas. Lleva mucho más explosivo y estalla en la superficie.",
  },
  gustav_800_wc: {
    name: "Penetrador de carburo de tungsteno 800 mm Gustav (experimental)",
    description:
      "Nunca se construyó: un núcleo macizo de carburo de tungsteno en una envoltura de aleación ligera, para el mismo cañón. No lleva carga, y nadie la echa de menos.",
  },
  moab: {
    name: "GBU-43/B MOAB",
    description:
      'La "Madre de Todas las Bombas": ocho toneladas y media de explosivo en una carcasa delgada de aluminio, guiada por aletas de rejilla. Se ha lanzado una sola vez en una guerra, en Afganistán, en 2017.',
  },
  foab: {
    name: 'ATBIP "FOAB"',
    description:
      'El "Padre de Todas las Bombas", lanzado en paracaídas desde un Tu-160. Es termobárico: una carga dispersa el combustible, y la nube arde toda a la vez.',
  },
  hammer: { name: "Mazo", description: "Cabeza de acero en un mango de roble, a 20 m/s. No se necesita licencia." },

  // Whole shaped-charge rounds
  panzerfaust_full: {
    name: "Panzerfaust 60 (proyectil completo)",
    description:
      "Una ojiva grande en una cola de madera, lanzada a 45 m/s desde un tubo que después se tira. En el impacto, la simulación dispara la carga, y el cono de cobre se convierte en el chorro.",
    penetrationNote: "estático, 0 grados",
  },
  bazooka_full: {
    name: "Bazooka M6A3 (cohete completo)",
    description:
      "El cohete de 2,36 pulgadas de la infantería estadounidense, disparado desde el hombro a 81 m/s. En el impacto, la simulación dispara la carga, y el cono de cobre se convierte en el chorro.",
    penetrationNote: "estático, 0 grados",
  },
  heat_105_m456_full: {
    name: "105 mm M456 HEAT (proyectil completo)",
    description:
      "Proyectil con aletas para el cañón de tanque de 105 mm, del que sale a 1173 m/s. En el impacto, la simulación dispara la carga, y el cono de cobre se convierte en el chorro.",
    penetrationNote: "estático, 0 grados",
  },
  rpg7_full: {
    name: "RPG-7 PG-7VL (granada completa)",
    description:
      "Granada que sale del lanzador a 115 m/s; en servicio, un motor cohete toma después el relevo. En el impacto, la simulación dispara la carga, y el cono de cobre se convierte en el chorro.",
    penetrationNote: "estático, 0 grados",
  },
  rpg29_full: {
    name: "RPG-29 Vampir PG-29V (granada completa)",
    description:
      "Granada cohete contra blindaje reactivo, con una carga precursora de 40 mm en la punta. La carga precursora despeja el camino, y un instante después la carga principal dispara su chorro.",
    penetrationNote: "estático, 0 grados",
  },
  javelin_full: {
    name: "Javelin (misil completo)",
    description:
      "Misil guiado que en servicio sube y cae sobre el techo del tanque, con una carga precursora de 45 mm en la nariz. La carga precursora despeja el camino, y un instante después la carga principal dispara su chorro.",
    penetrationNote: "detrás de la carga precursora",
  },
  heat_mp_120_full: {
    name: "120 mm M830 HEAT (proyectil completo)",
    description:
      "Proyectil con aletas del Abrams, disparado a 1140 m/s contra todo lo que no merece un dardo: blindaje ligero, búnkeres, muros. En el impacto, la simulación dispara la carga, y el cono de cobre se convierte en el chorro.",
    penetrationNote: "estático, 0 grados",
  },

  // Nuclear
  dart_pu: {
    name: "Dardo de plutonio",
    description: "Barra de plutonio. El impacto la comprime, y el plutonio comprimido inicia una reacción en cadena.",
  },
  slug_u235: {
    name: "Media masa crítica (uranio)",
    description:
      "La mitad de lo que necesita una reacción en cadena, en una envoltura de berilio. Dispara dos, una contra la otra.",
  },

  // Anti-aircraft missiles
  missile_aim9: {
    name: "AIM-9 Sidewinder",
    description:
      "Misil guiado por calor, en servicio desde 1956. El sensor de proximidad de la nariz dispara la ojiva justo antes del choque.",
  },
  missile_aim120: {
    name: "AIM-120 AMRAAM",
    description:
      "Misil aire-aire con radar propio, para que el piloto pueda dar la vuelta después del disparo. En servicio desde 1991, con espoleta de proximidad.",
  },
  missile_48n6: {
    name: "Misil 48N6 del S-400",
    description:
      "Siete metros y medio y 1,8 toneladas, disparados en vertical desde el lanzador del S-400. La espoleta de proximidad hace estallar junto al avión una ojiva llena de esquirlas.",
  },
};
