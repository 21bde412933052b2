// The names, descriptions and penetration notes of the projectiles in Spanish.
import type { ContentTranslation } from "../../tables";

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
      "Núcleo de acero duro con una carga incendiaria delante. El golpe contra el blindaje enciende la nariz, y el núcleo sigue.",
    penetrationNote: "100 m",
  },
  "50bmg_m1": {
    name: ".50 BMG M1 incendiaria",
    description:
      "Nariz incendiaria con plomo detrás, hecha para prender fuego a los tanques de combustible de los aviones.",
  },
  "50bmg_mk211": {
    name: ".50 BMG Mk 211 Raufoss",
    description:
      "Copa de acero con un penetrador de tungsteno, y en la nariz, explosivo entre dos cargas incendiarias. No lleva espoleta: la enciende el impacto.",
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
    description: "La equivalente soviética de la .50: un núcleo de acero duro detrás de una nariz incendiaria.",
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
      "El proyectil estándar del Panzer IV. Una cofia dura protege la nariz contra el blindaje, y una espoleta de base dispara la pequeña carga cuando el proyectil ya pasó.",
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
      "Núcleo de carburo de tungsteno en un cuerpo de acero dulce, sin carga. El tungsteno escaseaba, y pocas tripulaciones recibieron más que un puñado.",
    penetrationNote: "1000 m, 0 grados",
  },
  apcbc_76_m62: {
    name: "76 mm M62 APCBC (Sherman)",
    description: "Proyectil con cofia de los últimos Sherman, con una carga que estalla adentro del objetivo.",
    penetrationNote: "1000 m, 0 grados",
  },
  apcbc_85_br365: {
    name: "85 mm BR-365 (T-34-85)",
    description:
      "Proyectil del T-34-85. Su nariz roma muerde el blindaje inclinado en vez de rebotar; la cofia ligera que la cubre solo está para el aire.",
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
      "Veinticinco kilogramos de nariz aguda y sin cofias, desde el cañón del IS-2. Lo que no atraviesa, muchas veces lo agrieta.",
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
      "Láser de alto voltaje que brilla por la nariz. Dale algo de giro al proyectil, y el haz barre todo lo que tiene alrededor.",
  },
  bazooka: {
    name: "Bazooka M6A3 (chorro)",
    description:
      "El chorro de cobre solo. El cohete de 2,36 pulgadas le puso una carga hueca al hombro a la infantería.",
    penetrationNote: "estático, 0 grados",
  },
};
