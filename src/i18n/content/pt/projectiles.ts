// The names, descriptions and penetration notes of the projectiles in Portuguese.
import type { ContentTranslation } from "../../tables";

/**
 * Maps projectile ids to Portuguese texts, with a penetrationNote where a penetration figure needs
 * its conditions, such as range and angle, or the word that it is an estimate. The keys are plain
 * strings, so unlike the materials table the compiler reports neither a missing nor a misspelt id,
 * and a lookup by an unknown id yields undefined. Ids that begin with a digit must stay in quotes.
 * Several weapons appear twice: rpg7 describes the copper jet alone, rpg7_full the whole round
 * that forms it on impact. Texts also lean on each other, as buckshot is one of the nine balls in
 * buckshot_00, so change such pairs together.
 */
export const PROJECTILE_TEXTS_PT: Readonly<Record<string, ContentTranslation>> = {
  "9mm_fmj": {
    name: "9×19 mm FMJ",
    description: "Núcleo de chumbo em jaqueta de cobre: a munição comum de pistolas e submetralhadoras.",
  },
  "9mm_jhp": {
    name: "9 mm ponta oca",
    description:
      "Chumbo em jaqueta de cobre com a ponta oca. A carne abre a ponta, e a bala gasta a energia ali mesmo em vez de seguir voando.",
  },
  "45acp": {
    name: ".45 ACP",
    description: "Pesada e lenta: uma bala grossa de chumbo em jaqueta de cobre, a 255 m/s.",
  },
  "22lr": {
    name: ".22 LR",
    description: "Só 2,6 g de chumbo nu, para treinar e para acertar latinhas.",
  },
  "556_m855": {
    name: "5,56 mm M855",
    description: "A munição habitual dos fuzis da OTAN, com uma ponta de aço à frente do chumbo.",
  },
  "762x39": {
    name: "7,62×39 mm M43",
    description: "A munição do Kalashnikov. O núcleo é de aço doce, que saía mais barato que chumbo.",
  },
  "762x51": {
    name: "7,62×51 mm M80",
    description: "Núcleo de chumbo em jaqueta de cobre, para as metralhadoras e os atiradores de precisão da OTAN.",
  },
  "762_api": {
    name: "7,62 mm perfurante",
    description: "Aço endurecido onde outras balas têm chumbo. Atravessa chapas em que aquelas só se esborracham.",
  },
  "338_lapua": {
    name: ".338 Lapua Magnum",
    description:
      "Feita para fuzis de longo alcance. Em 2009, no Afeganistão, um atirador britânico acertou com ela duas vezes seguidas a 2.475 m.",
  },
  "50bmg": {
    name: ".50 BMG M2",
    description: "Munição de metralhadora pesada com núcleo de aço doce. Pesa tanto quanto cinco balas de fuzil.",
  },
  "50bmg_m33": {
    name: ".50 BMG M33 comum",
    description:
      "A munição comum que veio depois, um pouco mais leve e mais rápida que a M2. O núcleo é outra vez de aço doce.",
  },
  "50bmg_m8": {
    name: ".50 BMG M8 perfurante-incendiária",
    description:
      "Núcleo de aço duro com um incendiário à frente. A pancada na blindagem acende a ponta, e o núcleo segue adiante.",
    penetrationNote: "100 m",
  },
  "50bmg_m1": {
    name: ".50 BMG M1 incendiária",
    description: "Ponta incendiária com chumbo atrás, feita para pôr fogo nos tanques de combustível dos aviões.",
  },
  "50bmg_mk211": {
    name: ".50 BMG Mk 211 Raufoss",
    description:
      "Copo de aço com um penetrador de tungstênio e, na ponta, explosivo entre duas cargas incendiárias. Não há espoleta: quem acende é o impacto.",
    penetrationNote: "100 m",
  },
  "50bmg_slap": {
    name: ".50 BMG M903 SLAP",
    description:
      "Penetrador de tungstênio de 7,62 mm que deixou o sabot na boca do cano. Atire uma .50 comum na mesma chapa e compare.",
    penetrationNote: "1500 m, aço endurecido",
  },
  "127x108_b32": {
    name: "12,7×108 mm B-32 perfurante-incendiária",
    description: "A equivalente soviética da .50: um núcleo de aço duro atrás de uma ponta incendiária.",
    penetrationNote: "100 m",
  },
  "145_api": {
    name: "14,5 mm perfurante",
    description:
      "Núcleo de aço duro contra blindagem leve. Foi feita para fuzis antitanque e sobreviveu a eles nas metralhadoras pesadas.",
  },
  "20mm_ap": {
    name: "20 mm perfurante",
    description: "Aço duro maciço, sem carga, para aviões e canhões antitanque leves.",
  },
  "30mm_apds": {
    name: "30 mm APDS",
    description:
      "Núcleo fino de tungstênio num suporte de liga leve. A munição é leve e rápida; na blindagem o suporte fica para trás, e o núcleo segue sozinho.",
  },
  apfsds_120: {
    name: "120 mm APFSDS",
    description:
      "Dardo de tungstênio com aletas e uma coifa leve. O sabot que preenchia o cano em volta dele ficou na boca do canhão.",
  },
  apfsds_du: {
    name: "125 mm APFSDS (urânio)",
    description:
      "Dardo de urânio empobrecido para o canhão do T-72. O urânio continua afiado enquanto se gasta, e suas lascas queimam.",
  },
  heat_jet: {
    name: "Jato genérico de carga oca",
    description: "Só o jato de cobre, tal como sai de uma carga de 100 mm.",
  },
  apcbc_75_kwk40: {
    name: "75 mm PzGr 39 (KwK 40)",
    description:
      "A granada padrão do Panzer IV. Uma coifa dura protege a ponta na blindagem, e uma espoleta de culote dispara a pequena carga depois que a granada passou.",
    penetrationNote: "1000 m, 0 graus",
  },
  apcbc_75_kwk42: {
    name: "75 mm PzGr 39/42 (Panther)",
    description: "A granada do Panzer IV no canhão mais longo do Panther: 40 mm a mais de blindagem a 1000 m.",
    penetrationNote: "1000 m, 0 graus",
  },
  apcr_75: {
    name: "75 mm PzGr 40/42 (Panther, núcleo de tungstênio)",
    description:
      "Núcleo de carbeto de tungstênio num corpo de aço doce, sem carga. O tungstênio era escasso, e poucas tripulações receberam mais que um punhado destas.",
    penetrationNote: "1000 m, 0 graus",
  },
  apcbc_76_m62: {
    name: "76 mm M62 APCBC (Sherman)",
    description: "Granada com coifa dos últimos Sherman, com uma carga que explode dentro do alvo.",
    penetrationNote: "1000 m, 0 graus",
  },
  apcbc_85_br365: {
    name: "85 mm BR-365 (T-34-85)",
    description:
      "Granada do T-34-85. A ponta rombuda morde a blindagem inclinada em vez de resvalar; a coifa leve por cima só serve para o ar.",
    penetrationNote: "1000 m, 0 graus",
  },
  apcbc_88_pzgr39: {
    name: "88 mm PzGr 39 (Tiger I)",
    description:
      "Granada com coifa do Tiger I, com uma pequena carga. Em 1942, quase nenhum tanque aguentava seus 10,2 kg pela frente.",
    penetrationNote: "1000 m, 0 graus",
  },
  ap_122_br471: {
    name: "122 mm BR-471 (IS-2)",
    description:
      "Vinte e cinco quilos, com ponta aguda e sem coifas, do canhão do IS-2. O que não atravessa, muitas vezes racha.",
    penetrationNote: "1000 m, 0 graus",
  },
  apds_17pdr: {
    name: "17 libras APDS (Sherman Firefly)",
    description:
      "Núcleo de carbeto num suporte de liga leve. Com essa munição, um Sherman Firefly podia encarar um Tiger de frente.",
    penetrationNote: "1000 m, 0 graus",
  },
  apcbc_88_kwk43: {
    name: "88 mm PzGr 39/43 (King Tiger, L/71)",
    description:
      "O 88 mais longo da guerra, com mais de seis metros de cano, faz a granada do Tiger I atravessar outros 66 mm de blindagem.",
    penetrationNote: "1000 m, 0 graus",
  },
  apcr_88_pzgr40: {
    name: "88 mm PzGr 40/43 (núcleo de tungstênio)",
    description: "Núcleo de carbeto, sem carga. Atravessava qualquer tanque aliado, mas poucas foram feitas.",
    penetrationNote: "1000 m, 0 graus",
  },
  panzerfaust: {
    name: "Panzerfaust 60 (jato)",
    description: "Só o jato de cobre, de uma arma que se disparava uma vez e se jogava fora.",
    penetrationNote: "estático, 0 graus",
  },
  efp_skeet: {
    name: "Projétil EFP (Skeet)",
    description:
      "Prato de cobre que a explosão dobrou até virar um projétil. Ao contrário de um jato, fica inteiro por dezenas de metros, e por isso o Skeet o dispara do ar contra o teto fino de um tanque.",
    penetrationNote: "estimada",
  },
  warp_shell: {
    name: "Granada Alcubierre",
    description:
      "Bateria, linha de retardo e gerador Alcubierre num corpo de tungstênio. O motor liga com dois milissegundos de voo.",
  },
  laser_shell: {
    name: "Granada laser",
    description: "Laser em alta tensão que sai pela ponta. Dê um giro à granada, e o feixe varre tudo em volta dela.",
  },
  bazooka: {
    name: "Bazuca M6A3 (jato)",
    description: "Só o jato de cobre. O foguete de 2,36 polegadas pôs uma carga oca no ombro da infantaria.",
    penetrationNote: "estático, 0 graus",
  },
  ap_100_br412: {
    name: "100 mm BR-412D (T-55)",
    description: "Granada com coifa e uma pequena carga, o melhor que o T-55 teve antes de receber dardos.",
    penetrationNote: "1000 m, 0 graus",
  },
  apc_16in_mk8: {
    name: "16 polegadas Mk 8 APC (USS Iowa)",
    description:
      "Os canhões do USS Iowa disparam uma granada de 1,2 tonelada. No mar, a espoleta de culote espera um trigésimo de segundo, até a granada estar bem dentro do navio; aqui ela é mais rápida.",
    penetrationNote: "cerca de 1 km, blindagem de face dura, fórmula naval dos EUA",
  },
  api_30_pgu14: {
    name: "30 mm PGU-14/B perfurante-incendiária (A-10)",
    description: "Núcleo de urânio empobrecido num corpo de liga leve. O canhão do A-10 dispara 65 destas num segundo.",
    penetrationNote: "600 m, 30 graus",
  },
  apds_105_l52: {
    name: "105 mm L28A1 APDS",
    description: "Núcleo de tungstênio num sabot, disparado pelo Centurion e pelo Leopard 1.",
    penetrationNote: "1000 m, 0 graus",
  },
  apfsds_105_m735: {
    name: "105 mm M735 APFSDS",
    description: "Tungstênio numa luva de aço: o primeiro dardo com aletas do exército americano.",
    penetrationNote: "1000 m, 0 graus",
  },
  apfsds_105_m833: {
    name: "105 mm M833 APFSDS (urânio)",
    description: "Dardo de urânio para o M60 e os primeiros Abrams.",
    penetrationNote: "2000 m, 0 graus",
  },
  heat_105_m456: {
    name: "105 mm M456 HEAT (jato)",
    description: "Só o jato de cobre, tal como a granada de tanque o forma no momento do impacto.",
    penetrationNote: "estático, 0 graus",
  },
  rpg7: {
    name: "RPG-7 PG-7VL (jato)",
    description: "Só o jato de cobre, que atravessa meio metro de aço. O lançador pesa 7 kg.",
    penetrationNote: "estático, 0 graus",
  },
  hesh_120_l31: {
    name: "120 mm L31 HESH",
    description:
      "A granada do Challenger esborracha explosivo plástico na chapa e só então o detona. Por fora a chapa fica inteira, enquanto a face interna descola em pedaços.",
    penetrationNote: "não fura: solta estilhaços por dentro",
  },
  apfsds_120_m829a3: {
    name: "120 mm M829A3 (urânio)",
    description:
      "Longa barra de urânio do Abrams. A ponta de aço vai primeiro, para fazê-la passar pela blindagem reativa.",
    penetrationNote: "2000 m, 0 graus",
  },
  apfsds_120_dm63: {
    name: "120 mm DM63 (tungstênio)",
    description: "Dardo de tungstênio que aproveita ao máximo o cano mais longo do Leopard 2A6.",
    penetrationNote: "2000 m, 0 graus",
  },
  apfsds_125_3bm42: {
    name: "125 mm 3BM42 Mango",
    description: "Duas peças de tungstênio, uma atrás da outra, numa luva de aço.",
    penetrationNote: "2000 m, 0 graus",
  },
  apfsds_125_3bm60: {
    name: "125 mm 3BM60 Svinets-2",
    description:
      "Dardo de tungstênio do T-90 e dos T-72 modernizados. O carregador automático dos mais antigos é curto demais para ele.",
    penetrationNote: "2000 m, 0 graus",
  },
  apfsds_125_vacuum: {
    name: "125 mm 3BM70 Vacuum-2 (tungstênio)",
    description: "O dardo russo mais longo, feito para o canhão 2A82 do Armata.",
    penetrationNote: "estimado, 2000 m",
  },
  apfsds_130_rh: {
    name: "130 mm Rheinmetall (canhão do futuro)",
    description: "Um metro de tungstênio para um canhão ainda em testes. Seus números são estimativas.",
    penetrationNote: "estimado, 2000 m",
  },
  apfsds_140_nato: {
    name: "140 mm experimental (OTAN)",
    description:
      "Nos últimos anos da Guerra Fria, a OTAN experimentou canhões de 140 mm contra o próximo tanque soviético. Nem o tanque nem os canhões jamais chegaram.",
    penetrationNote: "estimado, 2000 m",
  },
  javelin: {
    name: "Javelin (jato da carga tandem)",
    description: "Só o jato principal. A carga precursora já cuidou da blindagem reativa.",
    penetrationNote: "atrás da carga precursora",
  },
  rpg29: {
    name: "RPG-29 Vampir PG-29V (jato tandem)",
    description: "Só o jato principal, como chega atrás do jato da carga precursora.",
    penetrationNote: "atrás da carga precursora",
  },
  heat_mp_120: {
    name: "120 mm M830 HEAT (jato)",
    description:
      "Só o jato de cobre, de uma granada de uso múltiplo: o Abrams a dispara contra tanques e contra muros.",
    penetrationNote: "estático, 0 graus",
  },
  apfsds_30_mk258: {
    name: "30 mm Mk258 APFSDS",
    description:
      "Dardo de tungstênio como o de um canhão de tanque, mas para um canhão automático, que dispara vários por segundo.",
    penetrationNote: "1000 m, 0 graus",
  },
  apds_25_m791: {
    name: "25 mm M791 APDS (Bradley)",
    description: "Núcleo de tungstênio num sabot, com que o Bradley atira em outros blindados leves.",
    penetrationNote: "1000 m, 0 graus",
  },
  slug_12ga: {
    name: "Slug 12",
    description:
      "Um só projétil de chumbo no lugar dos bagos. A base oca mantém o peso na frente, e assim ele voa reto.",
  },
  buckshot_00: {
    name: "Cartucho 12 de chumbo grosso 00",
    description: "Nove esferas de chumbo que saem do cano numa carga só.",
  },
  buckshot: {
    name: "Esfera de chumbo 8,4 mm",
    description: "Uma das nove esferas de um cartucho de chumbo grosso.",
  },
  musket: { name: "Bala de mosquete", description: "Bola de chumbo macio." },
  cannonball: {
    name: "Bala de canhão de ferro",
    description: "Ferro forjado, sem carga: o que ela faz, faz com o peso.",
  },
  ball_bearing: { name: "Esfera de rolamento 10 mm", description: "Esfera de aço duro de 4 g." },
  steel_ball_20: {
    name: "Esfera de aço 20 mm",
    description: "Esfera de aço duro de 33 g. Use-a para testar um circuito.",
  },
  railgun: {
    name: "Slug de railgun",
    description: "Cilindro de tungstênio a 2,5 km/s, velocidade que nenhuma pólvora lhe daria.",
  },
  neutronium_slug: {
    name: "Projétil de neutrônio",
    description: "Dardo da matéria das estrelas de nêutrons. Atravessa qualquer coisa e quase não perde velocidade.",
  },
  antimatter_shell: {
    name: "Granada de antimatéria",
    description: "Antimatéria em jaqueta de estabilizador. Uma vez solta, se aniquila com tudo em que encosta.",
  },
  strange_shell: {
    name: "Granada de matéria estranha",
    description:
      "Matéria estranha em jaqueta de estabilizador. Quando a jaqueta se rompe, a outra matéria fica estranha também.",
  },
  acid_pour: {
    name: "Jorro de hiper-ácido",
    description: "Cai de cima sobre o alvo e vai corroendo até embaixo.",
  },
  acid_trickle: { name: "Filete de hiper-ácido", description: "O mesmo jorro, só que mais fino." },
  acid_shell: {
    name: "Granada de hiper-ácido",
    description: "Hiper-ácido em jaqueta de estabilizador, a única matéria que ele deixa em paz.",
  },
  degenerate_slug: {
    name: "Projétil de matéria degenerada",
    description: "Destrói o que encontra, e com isso vai perdendo velocidade.",
  },
  meteor: {
    name: "Meteorito de pedra",
    description: "Granito a 4 km/s. A essa velocidade, pouco importa que seja só pedra.",
  },
  arrow: {
    name: "Virote com ponta de aço",
    description: "Haste de carvalho com ponta de aço, do tipo que uma besta dispara.",
  },
  he_shell: {
    name: "Granada 30 mm HE",
    description:
      "Granada de canhão automático: um corpo fino de aço cheio de explosivo, uma cinta de forçamento de cobre e uma espoleta de ponta que dispara na primeira coisa em que encosta.",
  },
  he_shell_105: {
    name: "Granada 105 mm HE",
    description:
      "Granada explosiva para um tanque ou um canhão de campanha. Uma carga de reforço atrás da espoleta de ponta garante que a carga toda detone.",
  },
  he_155_m107: {
    name: "155 mm M107 explosiva",
    description:
      "Por décadas, a granada padrão dos obuseiros ocidentais: um corpo de aço cheio de TNT. Ela se parte em cerca de dois mil estilhaços.",
  },
  he_125_3of26: {
    name: "125 mm 3OF26 explosiva de fragmentação",
    description:
      "Granada explosiva para o canhão de alma lisa do T-72. Sem raias que a façam girar, precisa de aletas para voar de ponta.",
  },
  mortar_81_m821: {
    name: "Granada de morteiro 81 mm M821",
    description:
      "Granada com aletas que se deixa cair cano abaixo e que volta a sair com até 250 m/s. Cai quase a pique, atrás de muros e dentro de trincheiras, e a espoleta de ponta a detona na chegada.",
  },
  grenade_f1: {
    name: "Granada de mão F-1",
    description:
      "Ferro fundido sulcado em volta de uma carga de TNT. A espoleta real queima por três ou quatro segundos; esta dispara assim que bate em alguma coisa.",
  },
  gustav_800: {
    name: "Granada anticoncreto de 800 mm do Schwerer Gustav",
    description:
      "Sete toneladas contra fortalezas, com uma espoleta de culote que espera a granada estar lá dentro. Seu canhão ferroviário disparou 48 granadas em Sevastopol, em 1942.",
    penetrationNote: "aço; ou 7 m de concreto armado",
  },
  gustav_800_he: {
    name: "Granada explosiva de 800 mm do Schwerer Gustav",
    description:
      "A granada mais leve do mesmo canhão, com 4,8 toneladas. Leva muito mais explosivo e explode na superfície.",
  },
  gustav_800_wc: {
    name: "Penetrador de carbeto de tungstênio de 800 mm do Gustav (experimental)",
    description:
      "Nunca fabricado: um núcleo maciço de carbeto de tungstênio numa granada de liga leve, para o mesmo canhão. Não há carga nele, e nenhuma faz falta.",
  },
  moab: {
    name: "GBU-43/B MOAB",
    description:
      'A "Mãe de Todas as Bombas": oito toneladas e meia de explosivo num invólucro fino de alumínio, guiado por aletas em grade. Foi lançada uma vez em guerra, no Afeganistão, em 2017.',
  },
  foab: {
    name: 'ATBIP "FOAB"',
    description:
      'O "Pai de Todas as Bombas", lançado de paraquedas de um Tu-160. É termobárico: uma carga espalha o combustível, e a nuvem queima toda de uma vez.',
  },
  hammer: { name: "Marreta", description: "Cabeça de aço num cabo de carvalho, a 20 m/s. Dispensa porte de arma." },
  panzerfaust_full: {
    name: "Panzerfaust 60 (peça inteira)",
    description:
      "Ogiva grande numa cauda de madeira, lançada a 45 m/s de um tubo que depois se joga fora. No impacto, a simulação dispara a carga, e o cone de cobre vira o jato.",
    penetrationNote: "estático, 0 graus",
  },
  bazooka_full: {
    name: "Bazuca M6A3 (foguete inteiro)",
    description:
      "O foguete de 2,36 polegadas da infantaria americana, disparado do ombro a 81 m/s. No impacto, a simulação dispara a carga, e o cone de cobre vira o jato.",
    penetrationNote: "estático, 0 graus",
  },
  heat_105_m456_full: {
    name: "105 mm M456 HEAT (granada inteira)",
    description:
      "Granada com aletas para o canhão de tanque de 105 mm, de onde sai a 1173 m/s. No impacto, a simulação dispara a carga, e o cone de cobre vira o jato.",
    penetrationNote: "estático, 0 graus",
  },
  rpg7_full: {
    name: "RPG-7 PG-7VL (granada inteira)",
    description:
      "Granada que sai do lançador a 115 m/s; em serviço, um motor de foguete assume daí em diante. No impacto, a simulação dispara a carga, e o cone de cobre vira o jato.",
    penetrationNote: "estático, 0 graus",
  },
  rpg29_full: {
    name: "RPG-29 Vampir PG-29V (granada inteira)",
    description:
      "Granada-foguete contra blindagem reativa, com uma carga precursora de 40 mm na ponta. A carga precursora abre caminho, e um instante depois a carga principal dispara seu jato.",
    penetrationNote: "estático, 0 graus",
  },
  javelin_full: {
    name: "Javelin (míssil inteiro)",
    description:
      "Míssil guiado que em serviço sobe e cai sobre o teto do tanque, com uma carga precursora de 45 mm na ponta. A carga precursora abre caminho, e um instante depois a carga principal dispara seu jato.",
    penetrationNote: "atrás da carga precursora",
  },
  heat_mp_120_full: {
    name: "120 mm M830 HEAT (granada inteira)",
    description:
      "Granada com aletas do Abrams, disparada a 1140 m/s contra tudo o que dispensa um dardo: blindados leves, bunkers, muros. No impacto, a simulação dispara a carga, e o cone de cobre vira o jato.",
    penetrationNote: "estático, 0 graus",
  },
  dart_pu: {
    name: "Dardo de plutônio",
    description: "Barra de plutônio. O impacto a espreme, e plutônio espremido inicia uma reação em cadeia.",
  },
  slug_u235: {
    name: "Meia massa crítica (urânio)",
    description: "Metade do que uma reação em cadeia exige, numa casca de berílio. Atire duas, uma contra a outra.",
  },
  missile_aim9: {
    name: "AIM-9 Sidewinder",
    description:
      "Míssil guiado por calor, em serviço desde 1956. O sensor de proximidade na ponta dispara a ogiva pouco antes de ele acertar.",
  },
  missile_aim120: {
    name: "AIM-120 AMRAAM",
    description:
      "Míssil ar-ar com radar próprio, de modo que o piloto pode dar meia-volta depois do disparo. Em serviço desde 1991, com espoleta de proximidade.",
  },
  missile_48n6: {
    name: "Míssil 48N6 do S-400",
    description:
      "Sete metros e meio e 1,8 tonelada, disparado na vertical pelo lançador do S-400. A espoleta de proximidade explode uma ogiva cheia de estilhaços ao lado do avião.",
  },
};
