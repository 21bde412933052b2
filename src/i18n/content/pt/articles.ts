// The articles of the materials in Portuguese, point by point like the English ones.

import type { MaterialInfo } from "../../tables";
import type { MaterialId } from "../en/articles";

// What several materials share is said in one wording.
const INSULATES = "Não conduz eletricidade.";
/**
 * The word "Aqui" limits the claim to the simulation, which INSULATES does not do. sic and blood
 * use this wording because silicon carbide is a semiconductor and real blood conducts, so the flat
 * sentence would read as a false statement about the real substance. water makes the same
 * distinction in a longer sentence of its own, contrasting the simulator with a real bathroom, and
 * skin says it for the body as a whole. When a material insulates in the simulation but not in
 * reality, this is the constant to pick; the two are not interchangeable, although both tell the
 * player that no current passes.
 */
const INSULATES_HERE = "Aqui não conduz eletricidade.";
/**
 * Shared by the armour steels, cast iron and maraging steel. The second half must agree with what
 * the circuit parts say: magnetic_sensor closes for steel or cast iron, and electromagnet pulls
 * those same metals. steel_304 therefore must not take this constant although it is a steel, since
 * both of those entries name stainless steel as the exception; it carries its own sentence about
 * magnets and sensors. steel_mild also has its own wording, so a change here does not reach it.
 * "Magnético" is masculine and fits "aço" and "ferro"; a material with a feminine name would need
 * another form.
 */
const CONDUCTS_MAGNETIC = "Conduz eletricidade e é magnético.";
/**
 * Differs from the constant above by one "não", so a mix-up compiles without complaint and
 * reverses what the player learns about magnets. It serves titanium, brass, lead, du, magnesium,
 * tantalum and u235. Other non-magnetic metals word the fact themselves: copper splits it over two
 * points, tungsten adds that no magnetic sensor sees the dart coming, and the three aluminium
 * alloys each phrase it differently. Rewording this string leaves those untouched, so a change of
 * terminology has to be carried into them by hand. The adjective is masculine here too.
 */
const CONDUCTS_NOT_MAGNETIC = "Conduz eletricidade e não é magnético.";
/**
 * Closes the list of points for switches and sensors that only complete a circuit: tripwire,
 * contact_switch, thermal_switch, inertia_switch, magnetic_sensor, photocell and neutron_detector.
 * pressure_switch, proximity_sensor, radio_rx and manual_switch state the same dependence in their
 * own words, because they also say where the part belongs or where the energy comes from. piezo is
 * the opposite case: its text says it needs no battery and can be wired straight to the detonator,
 * so this sentence would contradict it. The wording has no gendered word that refers to the part,
 * so it suits "chave" as well as "sensor".
 */
const NEEDS_POWER = "Precisa de uma fonte de energia.";
/**
 * Two things in the sentence restrict where it fits. "Dos outros órgãos" presumes that the
 * material is itself an organ, and the pronoun "o" is masculine, which matches fígado, baço,
 * estômago, rim and intestino, the five entries that use it. A feminine name would need "a
 * distingue". heart has a variant of its own that speaks of the organs around it. The counterpart
 * is the organ entry, whose text says that a single colour has to serve all the soft parts without
 * a material of their own, so giving one of those parts its own material also means revising the
 * list in that entry.
 */
const COLOUR_AMONG_ORGANS = "A cor própria o distingue dos outros órgãos.";
/**
 * The same statement without the comparison to other organs, used by cerebellum and colon. Their
 * texts present them as a part of something larger: the cerebellum as the small part of the
 * encephalon, the colon as the last stretch of the intestine. "Dos outros órgãos" would sit badly
 * there, so merging this constant with COLOUR_AMONG_ORGANS would change the meaning of those two
 * entries. The pronoun "o" is masculine here as well, in agreement with "cerebelo" and "intestino
 * grosso".
 */
const OWN_COLOUR = "A cor própria o distingue.";
/**
 * Masculine form, used by lung and brain (pulmão, cérebro). fat needs the feminine "Bem
 * amortecida", so it repeats the sentence as a literal instead of using this constant, and skin
 * has a longer feminine version that explains the damping. A rewording here must therefore be
 * copied into fat by hand, or the two forms drift apart. "Toda carne aqui" speaks for all flesh in
 * the simulator, so the claim depends on the damping of every such tissue and not just on the two
 * entries that use it. bone goes the other way and says it behaves like an engineering material,
 * not like flesh.
 */
const DAMPED = "Bem amortecido, como toda carne aqui.";

/**
 * The Record type makes the compiler reject a missing or unknown id, but it cannot check what the
 * sentences claim. Many compare materials: al_6061 is said to bend after al_5083 and long before
 * al_7075, and steel_maraging is called the hardest steel to deform, so a new material or changed
 * property can falsify text in another entry. Figures such as the 1.5 km/s in pu239 and the 12
 * volts in battery are plain text and do not follow the simulation. The button ⚡ and key T are
 * named in both radio_rx and manual_switch. The shared constants must stay above this object,
 * which reads them as the module loads.
 */
export const MATERIAL_INFO_PT: Readonly<Record<MaterialId, MaterialInfo>> = {
  // Metals
  steel_mild: {
    about: "O aço estrutural de todo dia: carrocerias, pontes, navios, portões de jardim; macio para um aço, e tenaz.",
    points: [
      "Amassa e estufa bastante antes de rasgar.",
      "Fácil de deformar: os aços de blindagem exigem várias vezes o esforço.",
      "Conduz eletricidade, e os ímãs o puxam: tanto o eletroímã quanto o sensor magnético o percebem.",
    ],
  },
  steel_rha: {
    about:
      'Blindagem laminada homogênea: a chapa padrão dos tanques desde a Segunda Guerra. A penetração se conta em "milímetros de RHA", seja qual for o material do alvo.',
    points: [
      "Estufa com o impacto, depois solta estilhaços da face de trás ou perde um tampão inteiro.",
      "Mais macio que o aço endurecido, porém mais tenaz: entorta onde a chapa mais dura racha.",
      CONDUCTS_MAGNETIC,
    ],
  },
  steel_hha: {
    about:
      "Aço de blindagem de alta dureza: as chapas finas dos veículos leves e das guaritas, muito duras e um tanto frágeis.",
    points: [
      "Quebra as balas na própria face em vez de ceder a elas.",
      "Rende mais que o RHA na mesma espessura, mas racha quando o impacto é grande demais para ele.",
      CONDUCTS_MAGNETIC,
    ],
  },
  steel_cast: {
    about:
      "Aço de blindagem despejado num molde: torres e escudos de canhão em formas redondas que nenhum laminador consegue fazer.",
    points: [
      "Estufa com o impacto como a blindagem laminada, e rasga um pouco antes.",
      "Mais fraco que uma chapa laminada da mesma espessura: é a forma redonda que tem de desviar os tiros.",
      CONDUCTS_MAGNETIC,
    ],
  },
  steel_304: {
    about: "Aço inoxidável: pias, talheres, tanques de leite, instrumentos cirúrgicos; não enferruja e é muito dúctil.",
    points: [
      "Estica mais que qualquer outro aço daqui antes de rasgar.",
      "Espalha mal o calor: uma ponta da barra fica em brasa enquanto você segura a outra.",
      "Conduz eletricidade, mas nenhum ímã o puxa e nenhum sensor magnético o percebe.",
    ],
  },
  al_5083: {
    about:
      "Uma liga soldável de alumínio e magnésio, com um terço do peso do aço: balsas, carretas-tanque, o casco do M113.",
    points: [
      "Rasga e solta lâminas onde o aço amassaria: precisa ser grosso para segurar uma bala.",
      "Derrete cedo: um fogo que só avermelha o aço faz dele uma poça.",
      "Conduz bem a eletricidade, mas não é magnético.",
    ],
  },
  al_6061: {
    about:
      "A liga de alumínio pau para toda obra: bicicletas, esquadrias, escadas, tripés de câmera; leve e fácil de moldar.",
    points: [
      "Entorta, depois rasga: uma chapa dele é carcaça, não blindagem.",
      "Começa a entortar um pouco depois do alumínio de blindagem, e muito antes do alumínio de avião.",
      "Bom condutor de eletricidade, e não é magnético.",
    ],
  },
  titanium: {
    about:
      "Uma liga forte com pouco mais da metade da densidade do aço de blindagem: motores a jato, próteses de quadril, os submarinos mais rápidos da União Soviética.",
    points: [
      "Estufa e perde tampões como o RHA, mas segura mais pelo que pesa.",
      "Espalha mal o calor: o lugar atingido continua quente.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  copper: {
    about:
      "Um metal macio e avermelhado: fios, canos, telhados, as cintas de forçamento das granadas. O revestimento da carga oca é feito dele, e vira o jato.",
    points: [
      "Conduz eletricidade: cobre nu que encosta numa bateria fica energizado.",
      "Macio a ponto de escoar: estica onde metais mais duros se partem.",
      "Não é magnético.",
    ],
  },
  brass: {
    about: "Uma liga de cobre e zinco: estojos de cartucho, torneiras, trompetes, maçanetas; macia e muito dúctil.",
    points: [
      "Estica em vez de rachar: é assim que o estojo sobrevive ao tiro.",
      "Mais duro que o cobre, mas mais macio que qualquer aço.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  lead: {
    about:
      "Um metal fosco, muito macio e muito pesado: balas, chumbadas de pesca, telhados antigos, aventais contra raios X.",
    points: [
      "Se abre em cogumelo contra qualquer coisa dura: uma bala de chumbo se espalha em vez de entrar.",
      "Derrete cedo: um impacto forte o bastante já traz todo o calor de que ele precisa.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  tungsten: {
    about:
      "Liga pesada de tungstênio: um dos materiais mais densos que se compram por tonelada. Dela se fazem os núcleos da munição e os dardos perfurantes (APFSDS) dos canhões de tanque.",
    points: [
      "Abre a ponta em cogumelo enquanto entra, e vai se gastando até acabar a barra.",
      "Continua sólido muito depois de o aço ter derretido.",
      "Conduz eletricidade, mas não é magnético: nenhum sensor magnético vê o dardo chegar.",
    ],
  },
  du: {
    about:
      "O que resta do urânio quando quase toda a parte físsil foi retirada. É denso e forte: dardos perfurantes, insertos de blindagem, contrapesos.",
    points: [
      "Se gasta a partir da ponta e continua pontudo: vai mais fundo que uma barra que se abre em cogumelo.",
      "Um pouco mais pesado que o tungstênio, mas derrete muito antes.",
      "Devolve nêutrons: em volta de um núcleo físsil, serve de tamper.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  cast_iron: {
    about:
      "Ferro com bastante carbono, despejado em moldes: panelas, fogões, blocos de motor, velhas balas de canhão; duro e frágil.",
    points: [
      "Quebra em pedaços em vez de entortar.",
      "Racha com uma pancada que só amassaria o aço doce.",
      CONDUCTS_MAGNETIC,
    ],
  },
  magnesium: {
    about:
      "O metal mais leve com que se constroem máquinas: carcaças de câmbio, gabinetes de computador portátil, volantes, sinalizadores.",
    points: [
      "Pesa ainda menos que o alumínio, e cede antes.",
      "Pega fogo quando esquenta o bastante, e queima com uma chama branca que ofusca.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  al_7075: {
    about:
      "O alumínio dos aviões, do equipamento de escalada e dos fuzis: quase duas vezes mais forte que as ligas de alumínio comuns.",
    points: [
      "Difícil de amassar para um alumínio, e rápido em rachar quando cede.",
      "Derrete um pouco antes das outras duas ligas de alumínio.",
      "Conduz eletricidade e, como todo alumínio, não é magnético.",
    ],
  },
  steel_maraging: {
    about:
      "Um aço extremamente forte, endurecido por horas no forno: corpos de foguete, trens de pouso, lâminas de esgrima, as coifas das granadas.",
    points: [
      "Quase não cede e, quando cede, quebra de repente.",
      "O aço mais difícil de deformar aqui: até o aço endurecido cede antes.",
      CONDUCTS_MAGNETIC,
    ],
  },
  tantalum: {
    about:
      "Um metal pesado e dúctil que quase nenhum ácido ataca: capacitores de celular, implantes ósseos, penetradores formados por explosão (EFP).",
    points: [
      "Estica muito sem rasgar: uma explosão consegue moldá-lo num projétil em pleno voo.",
      "Só derrete com muito calor, depois de qualquer outro metal real daqui.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },

  // Ceramics, stone and ground
  glass: {
    about: "Areia, soda e cal, derretidas juntas: janelas, garrafas, potes; duro, frágil e barato.",
    points: [
      "Se estilhaça na hora: as trincas correm muito além do ponto atingido.",
      "Transparente: dá para ver através dele, e um laser também passa.",
      INSULATES,
    ],
  },
  alumina: {
    about:
      "Óxido de alumínio, a cerâmica de blindagem comum: velas de ignição, rebolos, as placas dos coletes balísticos.",
    points: [
      "Dura o bastante para quebrar uma bala, e se estilhaça ao fazer isso.",
      "Precisa de um apoio que segure os pedaços: ponha aramida ou aço atrás dela.",
      INSULATES,
    ],
  },
  sic: {
    about: "Carbeto de silício: lixas, rebolos, os freios dos carros velozes, coletes balísticos.",
    points: [
      "Desgasta a ponta do projétil até deixá-la rombuda, antes de se estilhaçar.",
      "Mais duro que a alumina, e mais leve.",
      INSULATES_HERE,
    ],
  },
  b4c: {
    about:
      "Carbeto de boro: a mais dura das cerâmicas de blindagem, e a mais leve. As tripulações de helicóptero se sentam nela, porque ali cada quilo conta.",
    points: [
      "Quebra até núcleos duros, depois se desfaz em pedaços.",
      "Engole nêutrons: entre duas metades de metal físsil, mantém as duas isoladas, como uma barra de controle.",
      INSULATES,
    ],
  },
  concrete: {
    about: "Cimento, areia e brita, misturados com água e deixados para endurecer: casas, pontes, barragens, bunkers.",
    points: [
      "Abre uma cratera na frente e solta lascas por trás.",
      "Forte quando é comprimido, fraco quando é puxado: por isso os construtores põem aço dentro.",
      INSULATES,
    ],
  },
  brick: {
    about: "Argila queimada: paredes, chaminés, fornos, caminhos de jardim.",
    points: [
      "Se esfarela em volta do furo em vez de rachar de lado a lado.",
      "Mais fraco que o concreto, e mais leve.",
      INSULATES,
    ],
  },
  granite: {
    about: "Rocha dura das profundezas: meios-fios, bancadas, monumentos, montanhas.",
    points: [
      "Racha ao longo dos grãos e se solta em blocos.",
      "Muito mais difícil de esmagar que o concreto.",
      INSULATES,
    ],
  },
  ice: {
    about: "Água congelada: lagos, geleiras, granizo, bebidas geladas; leve o bastante para boiar.",
    points: [
      "Se estilhaça como um vidro fraco.",
      "Muito escorregadio: o que cai nele segue deslizando.",
      "Derrete ao primeiro sinal de calor.",
    ],
  },
  sand: {
    about: "Grãos soltos de rocha: praias, desertos, canteiros de obras, ampulhetas.",
    points: [
      "Escorre para os lados e absorve a pancada: é para isso que servem os sacos de areia.",
      "Só o atrito a segura: sem paredes em volta, ela se esparrama num monte.",
      INSULATES,
    ],
  },
  soil: {
    about: "Terra com bastante argila: campos, aterros, trincheiras; macia, úmida e por toda parte.",
    points: [
      "Cede ao projétil e se fecha atrás dele.",
      "Gruda um pouco: um barranco dele fica mais íngreme que um de areia.",
      INSULATES,
    ],
  },
  wc: {
    about:
      "Carbeto de tungstênio (metal duro): brocas, dentes de serra, os núcleos da munição perfurante; extremamente duro e rígido.",
    points: [
      "Entra sem se abrir em cogumelo, ou quebra em poucos pedaços grandes.",
      "Mais duro que qualquer aço, mas mais leve e mais frágil que o tungstênio.",
      "Conduz eletricidade, ao contrário das cerâmicas com que se parece.",
    ],
  },
  zirconia: {
    about: "Zircônia, uma cerâmica branca: facas de cozinha, coroas dentárias, tesouras que nunca enferrujam.",
    points: [
      "A mais tenaz das cerâmicas: aguenta o puxão mais forte antes de rachar.",
      "A mais pesada delas, também: as blindagens são quase sempre feitas das outras.",
      INSULATES,
    ],
  },
  concrete_hs: {
    about:
      "A mistura dos bunkers, dos arranha-céus e das pontes longas, com mais que o dobro da resistência à compressão do concreto comum.",
    points: [
      "Abre crateras e solta lascas como o concreto comum, só que menos com o mesmo impacto.",
      "Continua fraco quando é puxado: o lado de trás racha primeiro.",
      INSULATES,
    ],
  },
  sandstone: {
    about: "Areia que a pressão transformou em rocha: catedrais, castelos, velhas prefeituras; fácil de esculpir.",
    points: [
      "Volta a se esfarelar em grãos onde é atingido.",
      "Mais forte que o tijolo, muito mais fraco que o granito.",
      INSULATES,
    ],
  },
  gypsum: {
    about: "Gesso entre duas folhas de papel: as paredes internas e os forros de casas e escritórios.",
    points: [
      "Uma bala mal o nota: uma parede dele esconde você, mas não protege.",
      "Mais leve que a água, e mais fraco que o tijolo.",
      INSULATES,
    ],
  },
  asphalt: {
    about: "Brita grudada com betume: ruas, estacionamentos, pistas de pouso.",
    points: [
      "Racha com uma pancada forte, mas absorve mais dela que o concreto.",
      "Amolece cedo: um carro em chamas deixa sua marca na rua.",
      INSULATES,
    ],
  },

  // Plastics, fibres and wood
  polycarbonate: {
    about:
      "Um plástico límpido e tenaz: viseiras, escudos de choque, óculos de proteção, a camada interna das janelas blindadas.",
    points: [
      "Amassa e apanha a bala em vez de se estilhaçar.",
      "Transparente como o vidro, e muito mais leve.",
      "Não conduz eletricidade, como qualquer outro plástico.",
    ],
  },
  aramid: {
    about:
      "Uma fibra amarela e forte (Kevlar): coletes à prova de balas, capacetes, luvas de trabalho, cordas; leve e difícil de rasgar.",
    points: [
      "Apanha as balas como uma rede: poucas camadas as freiam, muitas as param.",
      "Só é forte quando é puxada: comprimida, ela cede.",
      INSULATES,
    ],
  },
  uhmwpe: {
    about:
      "Polietileno estirado em fibra (Dyneema): cabos de veleiro, linhas de pesca, as placas balísticas mais leves.",
    points: [
      "Quilo por quilo, segura mais que a aramida.",
      "Derrete cedo: mantenha estilhaços quentes longe dele.",
      INSULATES,
    ],
  },
  fiberglass: {
    about:
      "Fibras de vidro em resina: barcos, pranchas de surfe, banheiras, carrocerias; leve, rígida e fácil de moldar.",
    points: [
      "Lasca e desfia em volta do furo em vez de amassar.",
      "Mais fraca que a aramida, e mais pesada.",
      INSULATES,
    ],
  },
  rubber: {
    about: "Elástica, flexível e difícil de gastar: pneus, mangueiras, vedações, coxins de motor.",
    points: [
      "Estica muito e volta: o furo é menor que a bala.",
      "Pega fogo quando esquenta, e queima que não acaba mais.",
      INSULATES,
    ],
  },
  foam_pu: {
    about: "Plástico cheio de ar: sofás, colchões, o isolamento das geladeiras e das casas.",
    points: [
      "Não segura nada, mas amortece uma pancada lenta.",
      "Pega fogo, queima depressa e passa a chama adiante.",
      "Não conduz eletricidade, já que é quase só ar.",
    ],
  },
  wood_oak: {
    about: "Uma madeira dura e pesada: móveis, barris, assoalhos, os velhos navios de linha.",
    points: [
      "Lasca ao longo do veio, sobretudo por onde o projétil sai.",
      "Demora a pegar fogo, mas aí queima por muito tempo.",
      INSULATES,
    ],
  },
  wood_pine: {
    about: "Uma madeira leve, macia e barata: paletes, armações de telhado, caixotes, árvores de Natal.",
    points: [
      "Mais macio que o carvalho: o projétil perde menos velocidade nele.",
      "Pega fogo antes do carvalho, e também acaba de queimar antes.",
      INSULATES,
    ],
  },

  // The body
  gelatin: {
    about:
      "Gelatina preparada para resistir como carne: o alvo padrão dos laboratórios de balística. Mostra até onde a bala entra e quanto ela se abre.",
    points: [
      "Abre atrás da bala uma cavidade mais larga do que ela, que se fecha um instante depois.",
      "Transparente: o trajeto inteiro fica visível.",
      "Derrete com o calor da mão.",
    ],
  },
  skin: {
    about: "A camada externa dos bonecos: fina, tenaz e elástica.",
    points: [
      "Estica antes de deixar a bala entrar, e resiste mais que a carne debaixo dela.",
      "Bem amortecida: absorve a pancada em vez de devolvê-la.",
      "O corpo não conduz eletricidade neste simulador.",
    ],
  },
  fat: {
    about: "A camada macia debaixo da pele: estofamento, calor e uma reserva para tempos difíceis.",
    points: ["Resiste menos ao projétil que o músculo.", "Bem amortecida, como toda carne aqui."],
  },
  muscle: {
    about: "A carne que move o corpo: densa, úmida e cheia de sangue.",
    points: [
      "Freia a bala mais que qualquer outro tecido mole debaixo da pele: a carne é jogada para os lados, rasga ao longo do trajeto e se fecha de novo depois que a bala passa.",
      "Forma a maior parte dos bonecos.",
    ],
  },
  organ: {
    about: "As partes moles sem material próprio (bexiga, esôfago, olhos, grandes artérias).",
    points: ["Rasgam mais fácil que o músculo.", "Uma cor só tem de servir para todas."],
  },
  lung: {
    about: "O órgão que respira: uma esponja de minúsculas bolsas de ar.",
    points: ["Quase só ar: a bala perde pouca velocidade nele.", DAMPED],
  },
  brain: {
    about: "Tecido nervoso mole: a sala de comando do corpo, bem embalada dentro do crânio.",
    points: ["O tecido mais mole daqui: sem o crânio em volta, fica indefeso.", DAMPED],
  },
  bone: {
    about: "A camada externa e dura de todo osso: leve, rígida e mais forte que o concreto.",
    points: [
      "Racha e lasca como um material de engenharia, não como carne.",
      "Desvia a bala ou a quebra: as lascas seguem voando como estilhaços.",
    ],
  },
  cartilage: {
    about: "Tecido firme e elástico: articulações, orelhas, a traqueia, a ligação das costelas com o esterno.",
    points: ["Dobra onde o osso quebra.", "Mais tenaz que qualquer órgão mole."],
  },
  heart: {
    about: "O músculo que bombeia o sangue: do tamanho de um punho, e sem um minuto de folga.",
    points: ["Mais tenaz que os outros órgãos: é músculo maciço.", "A cor própria o distingue dos órgãos em volta."],
  },
  cerebellum: {
    about: "A parte pequena do encéfalo, debaixo do cérebro: mantém o equilíbrio e dá o tempo de cada movimento.",
    points: ["Tão mole quanto o resto do encéfalo.", OWN_COLOUR],
  },
  liver: {
    about: "O maior órgão dentro do corpo: limpa o sangue, e guarda um bocado dele.",
    points: ["Denso e fácil de rasgar.", COLOUR_AMONG_ORGANS],
  },
  spleen: {
    about: "O filtro de sangue atrás do estômago: pequeno, mole e cheio de sangue.",
    points: ["Muito mole: rasga ainda mais fácil que o fígado.", COLOUR_AMONG_ORGANS],
  },
  stomach: {
    about: "Uma bolsa muscular entre o esôfago e o intestino: dentro dela, o ácido desmancha a comida.",
    points: ["Fino, mas tenaz: a parede estica bastante antes de rasgar.", COLOUR_AMONG_ORGANS],
  },
  kidney: {
    about: "Um dos dois filtros em forma de feijão ao lado da coluna: transforma em urina os resíduos do sangue.",
    points: ["Firme: racha mais do que estica.", COLOUR_AMONG_ORGANS],
  },
  intestine: {
    about: "O intestino delgado: um tubo longo e enrolado que tira os nutrientes da comida.",
    points: ["Cede e escorrega para o lado antes de rasgar.", COLOUR_AMONG_ORGANS],
  },
  colon: {
    about: "Intestino grosso: o último trecho, mais largo, que recupera a água.",
    points: ["Rasga como o intestino delgado, mas é mais largo e mais fácil de acertar.", OWN_COLOUR],
  },

  // Liquids
  blood: {
    about: "O líquido vermelho do coração e dos grandes vasos: quase só água, e um pouco mais pesado.",
    points: ["Espirra para fora do que o continha.", INSULATES_HERE],
  },
  water: {
    about: "O líquido dos lagos, dos canos e das chaleiras. Escoa, respinga e quase não se deixa espremer.",
    points: [
      "Um impacto rápido a empurra para os lados: o tanque em volta arrebenta.",
      "Ferve até sumir num incêndio e deixa o tanque seco.",
      "Aqui não conduz eletricidade, ao contrário do que faz num banheiro de verdade.",
    ],
  },
  diesel: {
    about: "Diesel: o combustível oleoso de caminhões, tanques e navios.",
    points: [
      "Um impacto o espirra em volta, e estilhaços quentes fazem com que pegue fogo.",
      "Escorre de todo furo, e queima com uma chama mais lenta que a da gasolina.",
      "Não conduz eletricidade, assim como a gasolina.",
    ],
  },
  gasoline: {
    about: "Gasolina: o combustível ralo e nervoso de carros, motos e motosserras.",
    points: [
      "Pega fogo num instante: basta uma faísca, e a chama corre mais depressa que no diesel.",
      "Escorre como água, e queima onde quer que tenha chegado.",
      INSULATES,
    ],
  },
  oil_hydraulic: {
    about: "Óleo que transmite pressão: freios, torres de tanque, escavadeiras, trens de pouso.",
    points: [
      "Pega fogo a contragosto, e queima com uma chama mais lenta que a de qualquer combustível.",
      "Vaza de um cano furado, gota a gota ou tudo de uma vez.",
      INSULATES,
    ],
  },
  mercury: {
    about:
      "Um metal líquido, mais de treze vezes mais denso que a água: termômetros, barômetros, interruptores de mercúrio. O vapor é venenoso, e por isso ele está saindo de uso.",
    points: [
      "Se espalha em gotas pesadas quando é atingido.",
      "Conduz eletricidade: uma gota que rola entre dois contatos os une.",
      "Evapora com um calor moderado, a que quase todos os metais sobrevivem.",
    ],
  },

  // Explosives and propellants
  tnt: {
    about:
      'O explosivo militar clássico: granadas, minas, cargas de demolição. Toda grande explosão se conta em "toneladas de TNT", as nucleares também.',
    points: [
      "Detona, mas espera por um detonador: uma bala de fuzil não o dispara.",
      "Muito calor ou outra explosão ao lado também servem.",
      "A régua: todos os outros explosivos daqui se comparam com ele.",
    ],
  },
  comp_b: {
    about: "TNT e RDX, derretidos juntos: bombas, granadas, cargas ocas. A mistura é despejada como cera, e endurece.",
    points: [
      "Detona com mais força que o TNT.",
      "Mais sensível, também: um impacto muito rápido a dispara, e o calor também.",
    ],
  },
  c4: {
    about: "Explosivo plástico, macio como massinha de modelar: aperta-se contra o que deve ser cortado ou aberto.",
    points: [
      "Detona quando um detonador manda; uma bala de fuzil não o comove.",
      "Mais potente que o TNT, e muito menos sensível.",
    ],
  },
  era_explosive: {
    about:
      "O recheio da blindagem reativa (ERA): blocos de aço e explosivo, aparafusados do lado de fora do tanque. Quando dispara, joga para longe as chapas do seu bloco.",
    points: [
      "Detona com o jato de uma carga oca, não com armas leves.",
      "As chapas que voam cortam o jato: pouco dele chega à blindagem de trás.",
      "Ajuda menos contra um dardo, que é mais difícil de desestabilizar que um jato.",
    ],
  },
  hesh_filler: {
    about:
      "O recheio das granadas HESH (explosivo de cabeça esmagável), macio como massa de vidraceiro. É feito para se espalhar na blindagem, não para atravessá-la.",
    points: [
      "Se achata na chapa, depois detona com a pancada.",
      "Arranca lascas do lado de dentro da blindagem sem abrir furo.",
      "Muito mais sensível que o TNT: basta uma bala de fuzil.",
    ],
  },
  propellant: {
    about: "A pólvora que empurra balas e granadas: grãos de nitrocelulose, socados atrás do projétil.",
    points: [
      "Queima muito depressa (deflagra) em vez de detonar.",
      "O calor a dispara, e seu gás quente empurra a granada pelo cano.",
      "Um cartucho furado no paneleiro pode incendiar o tanque inteiro.",
    ],
  },
  black_powder: {
    about: "Pólvora negra, o explosivo mais antigo de todos: mosquetes, canhões, fogos de artifício.",
    points: [
      "Queima com um bocado de fumaça em vez de detonar.",
      "Uma chama ou um estilhaço quente a acende; uma bala sozinha, não.",
    ],
  },
  primer_poly: {
    about:
      "Um plástico nervoso, que detona com uma batidinha ou um pouco de calor. Use-o onde só o impacto não detonaria a carga principal.",
    points: [
      "O explosivo mais sensível da biblioteca: basta jogá-lo.",
      "Detona qualquer explosivo em que encosta.",
      "Fraco sozinho: sai um estalo, não uma explosão.",
    ],
  },
  rdx: {
    about:
      "Hexogênio, um pó branco e duro: a base de quase todos os explosivos plásticos e do recheio de muitas granadas.",
    points: [
      "Detona mais depressa que o TNT, e com mais força.",
      "Um pouco mais sensível, também: muito calor ou um impacto extremamente rápido o dispara.",
    ],
  },
  petn: {
    about: "O miolo branco do cordel detonante: um explosivo rápido, muito mais sensível que o C-4.",
    points: [
      "Detona ao longo do cordel a quilômetros por segundo: todas as cargas ligadas a ele explodem quase juntas.",
      "Um detonador, muito calor ou um impacto muito rápido o dispara.",
    ],
  },
  anfo: {
    about: "O explosivo a granel das minas e pedreiras: grãos claros e baratos, despejados no furo às toneladas.",
    points: [
      "Detona mais devagar que o TNT, e com menos força.",
      "Pouco sensível: nenhuma bala o dispara, mas uma carga de reforço, sim.",
    ],
  },
  thermite: {
    about:
      'Ferrugem e pó de alumínio: queima a milhares de graus e solda trilhos de trem. Pense em "derreter", não em "explodir".',
    points: [
      "Queima em vez de explodir, e só muito calor a dispara.",
      "Quase todo o seu calor sai como gás quente, que arrebenta uma chapa fina antes de derretê-la.",
      "Não tem pressa: o propelente e a pólvora negra queimam muito mais depressa.",
    ],
  },

  // Nuclear
  u235: {
    about:
      "A parte físsil do urânio, enriquecida para reatores e bombas. Um nêutron que parte um de seus átomos solta mais nêutrons, e estes partem mais átomos.",
    points: [
      "Estável em qualquer tamanho, até que nêutrons quentes cheguem a ele ou uma pancada o esprema com força.",
      "Um pedaço acionado ainda precisa chegar ao tamanho crítico que esta ficha mostra. Abaixo dele, a cadeia só chia e se apaga.",
      "Um metal quieto em repouso: pipoca mil vezes menos que o plutônio.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  pu239: {
    about:
      "O metal físsil da maioria das armas nucleares, criado a partir do urânio em reatores. Perto do urânio, é o afoito: um pedaço menor já basta.",
    points: [
      "Estável em qualquer tamanho, até que nêutrons quentes ou um impacto acima de uns 1,5 km/s o disparem.",
      "Pipoca o tempo todo, como milho na panela. Nêutrons perdidos vivem partindo um átomo aqui e outro ali.",
      "Mais macio que o urânio, e mais fácil de espremer.",
    ],
  },
  beryllium: {
    about:
      "Um metal leve e quebradiço: satélites, espelhos de telescópio e as meias cascas do núcleo do demônio de que falam os memes.",
    points: [
      "Reflete nêutrons: dentro de uma casca dele, um núcleo menor fica crítico.",
      "Mais rígido que o aço, com um quarto da densidade.",
      "Conduz bem o calor e a eletricidade.",
    ],
  },
  neutron_initiator: {
    about:
      "Uma pequena cápsula que serve de fonte de nêutrons. Garante que um núcleo não precise esperar pelo primeiro nêutron.",
    points: [
      "Solta nêutrons o tempo todo, com ou sem pancada.",
      "Ponha-o no meio do núcleo, por favor, não ao lado. Seus nêutrons são frios: a cadeia começa quando o núcleo é espremido.",
      "Macio, e inofensivo sozinho.",
    ],
  },

  // Circuit parts
  wire_red: {
    about:
      "Fio de cobre isolado, como em qualquer cabo doméstico. Leva a corrente da fonte até as peças, e no caminho a guarda para si.",
    points: [
      "Se liga a fio vermelho, terminais de solda e peças elétricas. Com metal nu, precisa de um terminal de solda no meio.",
      "Fica energizado no comprimento todo assim que encosta numa fonte.",
      "Calor ou danos o descascam: aí ele se liga a qualquer metal nu em que encoste.",
      "Desenhe-o sem falhas. Em qualidade baixa, um fio precisa ter pelo menos duas células de largura.",
    ],
  },
  wire_blue: {
    about: "Fio isolado para um segundo circuito. Em tudo o mais, é o gêmeo do fio vermelho.",
    points: [
      "Ignora o fio vermelho, mesmo onde os dois se cruzam. Assim, dois circuitos podem passar pelo mesmo caminho sem se tocar.",
      "Descascado por calor ou danos, se liga a qualquer metal nu, inclusive a fio vermelho descascado.",
    ],
  },
  terminal: {
    about: "Uma gota de solda: a junta de toda placa de circuito.",
    points: [
      "Liga fio isolado a metal nu: uma chapa ou um casco pode então levar a corrente adiante.",
      "Ponha um onde quer que um fio termine e o metal comece.",
    ],
  },
  pvc: {
    about: "Um plástico barato e impermeável: cabos, canos de esgoto, esquadrias, discos antigos.",
    points: [
      "Não conduz eletricidade: ponha-o entre peças energizadas que não devem se encontrar.",
      "Uma faísca forte ainda atravessa uma camada fina.",
      "Amolece no calor: aí já não separa mais nada.",
    ],
  },
  mica: {
    about:
      "Um mineral que se abre em folhas finas e translúcidas: janelas de fogão, rádios antigos, a armação dentro da torradeira.",
    points: [
      "Não conduz eletricidade, nem mesmo em folha fina.",
      "Continua isolando em brasa, e segura uma tensão mais alta que o PVC.",
    ],
  },
  fuse_link: {
    about: "Um elo fino de estanho por onde a corrente tem de passar. É o ponto mais fraco do circuito, de propósito.",
    points: [
      "Queima quando corrente demais o esquenta.",
      "Um fusível queimado abre o circuito de vez: ninguém o troca no meio da simulação.",
      "Ponha-o bem ao lado da bateria: tudo o que vem depois fica protegido.",
    ],
  },
  battery: {
    about: "Uma fonte de 12 volts, carregada e pronta. Quanto maior o desenho, mais ela fornece.",
    points: [
      "O que conduz e encosta nela fica energizado.",
      "Aqui a corrente não precisa de caminho de volta. Uma lâmpada ligada por um único fio já acende.",
      "Furada, entra em curto, esquenta, pega fogo e queima.",
    ],
  },
  capacitor: {
    about:
      "Guarda carga e a devolve numa fração de segundo: flashes de câmera, desfibriladores. Quanto maior o desenho, mais ele guarda.",
    points: [
      "Começa toda simulação carregado até a boca.",
      "Dá tudo à primeira carga que encontra. Ponha uma chave no meio.",
      "Exatamente o que um detonador EBW pede: nenhuma bateria é tão rápida.",
    ],
  },
  hv_generator: {
    about:
      "Transforma um pouco de energia numa tensão altíssima: velas de ignição, armas de choque, cercas elétricas. A corrente continua minúscula.",
    points: [
      "Solta faíscas através de um vão, de metal nu a metal nu.",
      "Uma faísca acende gasolina e qualquer outro combustível. Deixe o vão onde o fogo deve começar.",
      "O isolamento do fio detém uma faísca curta: termine o fio num terminal de solda.",
      "Uma carga que puxa muita corrente derruba a tensão: as faíscas param.",
    ],
  },
  piezo: {
    about:
      "Um cristal que transforma pancada em eletricidade: acendedores de fogão, toca-discos, a espoleta na ponta de um RPG.",
    points: [
      "Dá um pulso curto sempre que é esmagado.",
      "Não precisa de bateria. Ligue-o direto no detonador.",
      "Dispara vários detonadores de uma vez.",
    ],
  },
  pressure_switch: {
    about:
      "Fecha um circuito quando algo a aperta: bancos de carro, alarmes contra ladrão. É também a espoleta da mina terrestre clássica.",
    points: [
      "Fecha quando é espremida, e fica fechada.",
      "Ponha-a onde o peso vai cair: no chão, debaixo de uma esteira, na ponta de uma granada.",
      "Vai entre a bateria e a carga: não tem energia própria.",
    ],
  },
  tripwire: {
    about: "Um arame fino atravessado no caminho: quem tropeça nele fecha o circuito.",
    points: ["Fecha ao se romper, e fica fechado.", NEEDS_POWER],
  },
  contact_switch: {
    about: "Fecha quando algo encosta nele: o gatilho mais simples que existe.",
    points: ["Um toque basta: ele fica fechado pelo resto da simulação.", NEEDS_POWER],
  },
  thermal_switch: {
    about: "Uma chave que reage ao calor: chaleiras, alarmes de incêndio, ventoinhas.",
    points: ["Fecha quando esquenta, e fica fechado mesmo depois de esfriar.", NEEDS_POWER],
  },
  inertia_switch: {
    about: "Fecha quando um tranco passa por ele: o sensor por trás de todo airbag.",
    points: ["Uma pancada ou uma parada brusca o aciona; um empurrão lento, não.", NEEDS_POWER],
  },
  proximity_sensor: {
    about:
      "Fecha quando algo chega a poucos centímetros: torneiras, para-choques de carro, secadores de mãos. Nada precisa encostar nele.",
    points: [
      "Abre de novo quando a visita vai embora.",
      "Ignora o corpo em que está embutido.",
      "Vai entre a bateria e aquilo que deve ligar.",
    ],
  },
  magnetic_sensor: {
    about: "Fecha quando aço ou ferro fundido chega perto. Alumínio, cobre e aço inoxidável passam despercebidos.",
    points: [
      "Um eletroímã energizado também o aciona, e de mais longe.",
      "Enterrado no chão, espera por um tanque.",
      NEEDS_POWER,
    ],
  },
  photocell: {
    about: "Fecha quando a luz bate nela: postes de rua, portas de elevador, alarmes contra ladrão.",
    points: ["Enxerga lâmpadas, fogo e metal em brasa: junto com uma lâmpada, faz um link óptico.", NEEDS_POWER],
  },
  neutron_detector: {
    about: "Um contador de nêutrons: reatores, depósitos de armas, postos de fronteira.",
    points: [
      "Fecha quando muitos nêutrons passam ao mesmo tempo, não com os primeiros.",
      "Não absorve nêutrons: não atrapalha a cadeia que vigia.",
      NEEDS_POWER,
    ],
  },
  delay_line: {
    about:
      "Uma parte lenta do circuito: o sinal leva seu tempo para atravessá-la. Use-a para fazer as coisas acontecerem em ordem.",
    points: [
      "Quanto mais comprido o desenho, maior o atraso do sinal.",
      "Ponha-a entre a chave e a carga. Ela começa onde encosta em algo energizado.",
      "Várias linhas podem sair de uma chave só, cada uma com seu comprimento.",
    ],
  },
  radio_rx: {
    about:
      "Fecha quando um transmissor de rádio tem energia, ou quando você aperta o botão ⚡ (ou T). Use-o para disparar coisas de longe.",
    points: [
      "Todos os receptores da cena fecham juntos.",
      "Abre de novo quando o sinal acaba.",
      "Só fecha o circuito: a energia tem de vir de uma bateria.",
    ],
  },
  radio_tx: {
    about: "A outra metade do receptor de rádio: transmite enquanto tiver energia.",
    points: [
      "Fecha todos os receptores de rádio da cena enquanto está energizado.",
      "Não precisa de fio até os receptores, por mais longe que estejam.",
      "Ponha-o depois de uma chave: senão ele transmite desde o primeiro momento.",
    ],
  },
  detonator: {
    about:
      "Um copinho de explosivo sensível na ponta de um fio. Transforma uma corrente fraca no estouro que detona a carga de verdade.",
    points: [
      "Detona com uma corrente pequena: qualquer bateria serve.",
      "Precisa encostar na carga: desenhe-o bem contra ela, ou dentro.",
      "Calor ou uma pancada forte também o disparam, com ou sem bateria.",
    ],
  },
  ebw_detonator: {
    about:
      "Um detonador de fio explosivo (EBW): a corrente chega tão de repente que o fio vira vapor. Uma corrente fraca só o aquece, e por isso é seguro de manusear.",
    points: [
      "Detona quando uma corrente enorme chega de uma vez só.",
      "Alimente-o com um capacitor. Uma bateria nunca o dispara.",
      "Dispara no mesmo instante que os vizinhos: os dispositivos nucleares dependem disso.",
    ],
  },
  igniter: {
    about:
      "Um fósforo elétrico: fogos de artifício, motores de foguete, queimadores a óleo. Um pouco de corrente faz com que pegue fogo.",
    points: [
      "Queima quente o bastante para acender qualquer combustível em que encoste.",
      "Desenhe-o contra o tanque, ou dentro dele.",
      "Feito para combustível: para detonar um explosivo, use um detonador.",
    ],
  },
  heater: {
    about: "Um fio de resistência: torradeiras, secadores de cabelo e aquecedores elétricos ficam em brasa com ele.",
    points: [
      "Fica em brasa depois de alguns segundos numa bateria.",
      "Acende combustível e fecha um termostato, mas derrete se você exagerar.",
    ],
  },
  lamp: {
    about: "Um bulbo de vidro: transforma corrente em luz, e parte dela em calor.",
    points: [
      "Brilha conforme a corrente: uma bateria pequena faz uma lâmpada fraca.",
      "Uma fotocélula por perto a enxerga, até que um impacto a quebre e ela fique apagada.",
    ],
  },
  electromagnet: {
    about:
      "Uma bobina de fio de cobre que é um ímã enquanto a corrente passa por ela: guindastes de ferro-velho, trancas de porta, alto-falantes. Desligada, ela solta.",
    points: [
      "Puxa aço e ferro fundido enquanto a corrente passa.",
      "Alumínio, cobre e aço inoxidável não reagem a ele. Use-os no que precisa ficar no lugar.",
      "É puxado de volta com a mesma força: prenda-o em algo pesado.",
    ],
  },
  ground: {
    about: "Uma haste de cobre na terra: a saída mais curta para qualquer corrente.",
    points: ["Põe em curto tudo o que encosta nele.", "Salva um circuito ou o mata, conforme o lugar em que é posto."],
  },

  // Fuzes and what goes with them
  impact_initiator: {
    about:
      "O gatilho para dois pedaços de metal físsil que são jogados um contra o outro. Guarda os nêutrons para si até que eles se encontrem.",
    points: [
      "Calado até que algo o esmague: pode carregá-lo à vontade.",
      "Aí solta uma única rajada curta de nêutrons quentes. É ela que inicia a cadeia.",
      "Ponha-o onde os pedaços vão se encontrar.",
    ],
  },
  fuze_inertia: {
    about: "Um percussor preso por uma mola: quando a granada para, ele segue voando e bate na espoleta de fogo.",
    points: [
      "Espera por um tranco forte: é o impacto que a faz disparar.",
      "Um empurrão lento não a dispara, por mais forte que seja.",
      "Encoste-a na carga que ela deve detonar. Para uma explosão mais tardia, ponha um retardo pirotécnico entre as duas.",
    ],
  },
  delay_pellet: {
    about:
      "Um trecho curto de pólvora lenta entre a espoleta e a carga, que dá à granada tempo de atravessar a parede e entrar na sala antes de explodir.",
    points: [
      "Queima de ponta a ponta depois que a espoleta o acende, e não detona.",
      "O comprimento é o retardo: quanto mais longo o desenho, mais fundo a granada chega.",
      "Encoste uma ponta na espoleta e a outra na carga. Não leva corrente: para isso, os circuitos têm a linha de retardo.",
    ],
  },
  fuze_heavy: {
    about:
      "Uma espoleta de inércia para granadas de várias toneladas, como as do canhão Gustav. Uma granada tão pesada freia devagar, até no concreto.",
    points: [
      "Muito sensível: dispara com um quarto do tranco de que a espoleta de inércia comum precisa.",
      "Numa granada pequena, dispara na primeira chapa fina.",
      "Encoste-a na carga e depois deixe-a em paz. Uma queda de um ou dois metros a dispara.",
    ],
  },
  explosive_d: {
    about:
      "Picrato de amônio, também chamado de dunnita: o recheio das granadas navais perfurantes. Seu talento é não explodir cedo demais.",
    points: [
      "Sobrevive a uma pancada na blindagem que dispararia recheios mais sensíveis.",
      "Detona com uma espoleta, ou quando fica muito quente por algum tempo.",
      "Um pouco mais fraco que o TNT.",
    ],
  },
  manual_switch: {
    about:
      "Um interruptor que você mesmo aperta. Não escuta um transmissor de rádio: isso é trabalho para um receptor de rádio.",
    points: [
      "Fecha quando você aperta o botão ⚡ (ou T).",
      "Fica fechado pelo resto da simulação.",
      "Ligue-o entre a bateria e a carga.",
    ],
  },

  // Machines and matter that no laboratory has
  bh_generator: {
    about: "Uma máquina que não existe, e ainda bem. Com energia, colapsa num buraco negro.",
    points: [
      "Ligue-o a uma bateria por um interruptor ou por uma linha de retardo. Direto na bateria, ele começa na hora.",
      "Quanto maior o desenho, maior o horizonte de eventos.",
      "Puxa a cena inteira e engole o que chega perto. Ao cair nele, os destroços acendem o disco de acreção.",
      "Dois deles giram um em volta do outro e se fundem com um choque.",
    ],
  },
  neutronium: {
    about:
      "A matéria das estrelas de nêutrons, que a gravidade espremeu até só restarem nêutrons, tão apertados que uma colherada pesaria tanto quanto uma montanha.",
    points: [
      "Destrói tudo em que bate, blindagem inclusive.",
      "Puxa os destroços soltos com a própria gravidade.",
      "Quase não perde velocidade ao atravessar: a blindagem podia muito bem ser neblina.",
      "Rasga um campo de força.",
    ],
  },
  degenerate_matter: {
    about: "A matéria das anãs brancas, uma prima mais fraca do neutrônio: o Sol, embalado no tamanho da Terra.",
    points: [
      "Destrói aquilo em que bate, mas cada pedaço lhe custa impulso: ela perde velocidade.",
      "Sua gravidade puxa os destroços com menos força que a do neutrônio.",
      "Em baixa velocidade, só encosta: daria para deixá-la em cima de uma mesa.",
    ],
  },
  laser_generator: {
    about:
      "Um laser muito mais forte que qualquer laser real do mesmo tamanho. Corta um canal reto em tudo o que estiver no caminho.",
    points: [
      "Ligue-o a uma bateria para um feixe vermelho, ou a um gerador de alta tensão para um azul e muito mais forte.",
      "O feixe sai pelo lado oposto ao fio. O editor mostra a mira com uma linha pontilhada.",
      "O vidro deixa o feixe passar; um campo de força o detém.",
    ],
  },
  plasma_generator: {
    about:
      "Dispara uma bola de gás tão quente que seus átomos se desmancharam. Os raios de tempestade são feitos da mesma coisa.",
    points: [
      "Dê energia a ele: dispara pelo lado oposto ao fio.",
      "O pulso empurra, chamusca e derrete o que encontra.",
      "Um pulso por simulação: depois está gasto.",
    ],
  },
  gamma_generator: {
    about:
      "Uma lâmpada de raios gama, a radiação mais dura que existe. Eles atravessam quase tudo, e no caminho fazem estrago.",
    points: [
      "Enquanto houver energia, um cone de raios sai pelo lado oposto ao fio.",
      "Esquenta o que está no cone e o desmancha pedaço por pedaço. Explosivos dentro dele detonam.",
      "Alguns centímetros de chumbo fazem sombra: fique ali.",
      "Acorda metal físsil: os raios arrancam nêutrons quentes dele.",
    ],
  },
  antimatter: {
    about:
      "Matéria com todas as cargas invertidas. Laboratórios de verdade fazem alguns átomos por vez, e os mantêm bem longe de tudo.",
    points: [
      "O primeiro toque dispara o pedaço inteiro.",
      "Se aniquila com o que encosta nela. Só o estabilizador elementar é poupado, e por isso só ele consegue segurá-la.",
      "A explosão apaga o que está perto, joga o resto longe e detona explosivos.",
      "Fácil de reconhecer: brilha em rosa enquanto espera.",
      "Desenhe um estabilizador elementar em toda a volta dela. Não deixe falha, nem do lado do chão.",
    ],
  },
  elemental_stabilizer: {
    about:
      "Um material inventado: o único recipiente seguro para antimatéria e matéria estranha. Segura também o hiper-ácido.",
    points: [
      "Desenhe-o como um pote fechado em volta do que não pode encostar em nada.",
      "Antimatéria, matéria estranha e hiper-ácido o deixam em paz.",
      "Quebradiço: uma bala o racha, e aí está tudo solto.",
    ],
  },
  hyper_acid: {
    about: "Um ácido inventado que corrói quase tudo. Nada o segura, a não ser o estabilizador elementar.",
    points: [
      "Corrói aquilo em que encosta, depois escorre para a próxima coisa.",
      "O metal enferruja e racha debaixo dele. A carne morre, e as gotas cavam túneis nela.",
      "Cada gota se gasta depois de corroer algumas vezes o próprio volume.",
      "O que fica para trás: metal corroído e tecido necrosado.",
    ],
  },
  corroded_metal: {
    about: "O que o hiper-ácido deixa do metal. Parece coisa do fundo do mar.",
    points: ["Quebradiço: se esfarela com um toque.", "Não sustenta quase nada: uma viga corroída cai sozinha."],
  },
  necrotic_tissue: {
    about: "Carne morta: o que o hiper-ácido deixa do tecido vivo.",
    points: ["Muito fraco: rasga com o próprio peso.", "A cor escura mostra até onde o ácido chegou."],
  },
  field_generator: {
    about:
      "Uma máquina inventada que se embrulha num campo de força. O que estiver dentro quando o campo se ergue está a salvo.",
    points: [
      "Ligue-o a uma bateria: o campo se mantém enquanto a energia durar.",
      "Detém o que vem de fora: projéteis, feixes, explosões.",
      "Um impacto só o amassa. O amassado se alisa sozinho.",
      "Neutrônio, um buraco negro ou uma granada Alcubierre rasgam o campo de vez.",
    ],
  },
  fusion_core: {
    about: "Um pedaço do Sol numa caixa, à espera de ser aceso. Uma vez aceso, seus átomos se fundem e a caixa já era.",
    points: [
      "Fácil de acender: basta a energia de uma bateria.",
      "A bola de fogo de um dispositivo nuclear ou uma explosão de antimatéria também o acende.",
      "Sua própria bola de fogo é maior e mais quente que a da antimatéria.",
    ],
  },
  vacuum_generator: {
    about:
      "Uma máquina inventada com uma ideia real por trás: o espaço vazio talvez seja um falso vácuo, que um dia poderia decair. Esta aqui não deixa isso para o acaso.",
    points: [
      "Só precisa de uma bateria: começa assim que tem energia.",
      "Abre uma bolha que apaga tudo o que alcança. Ela cresce até engolir a cena.",
      "Nada a detém, nem mesmo um buraco negro.",
      "A borda cintila em todas as cores, e a imagem em volta se desmancha como um vídeo ruim.",
    ],
  },
  warp_generator: {
    about:
      "Um motor inventado a partir de uma ideia real da física: uma bolha de dobra espreme o espaço à frente e estica o espaço atrás. O corpo lá dentro só vai de carona.",
    points: [
      "Precisa de uma bateria a bordo: desenhe os dois no mesmo corpo.",
      "Acelera o corpo inteiro em que está desenhado, para onde ele já vai.",
      "A bolha entra em colapso de vez quando um impacto freia o corpo.",
      "A cena fica azul à frente dele e vermelha atrás: é o Doppler.",
    ],
  },
  strange_matter: {
    about:
      "Matéria hipotética de quarks soltos, que talvez exista dentro das estrelas de nêutrons. Só um estabilizador elementar a mantém presa.",
    points: [
      "Transforma o que toca em mais dela mesma.",
      "Se espalha a partir de um toque: quando um corpo a pega, o corpo inteiro vai atrás.",
      "Avança em veias, com faíscas ao longo da borda.",
      "Poupa circuitos e outras matérias exóticas.",
    ],
  },

  // Special materials
  gold: {
    about: "Um metal amarelo que nunca enferruja: anéis, moedas, cofres de banco. É muito mais pesado que o chumbo.",
    points: [
      "Macio: amassa e estica em vez de rachar.",
      "Muito pesado: freia uma bala só com o peso.",
      "Um dos melhores condutores de eletricidade.",
      "Uma barra dele segura mais do que a espessura sugere.",
    ],
  },
  diamond: {
    about:
      "Carbono sob grande pressão: anéis, cortadores de vidro, brocas de perfuração. Nenhum material real é mais duro.",
    points: [
      "Mais duro que qualquer projétil: até núcleos duros se quebram nele.",
      "Quebradiço mesmo assim: um impacto forte o estilhaça, no jogo como na vida real.",
      "Pega fogo quando esquenta o bastante, e queima como um carvão caríssimo.",
      "Não conduz eletricidade, embora espalhe o calor melhor que qualquer metal.",
    ],
  },
  napalm: {
    about:
      "Gasolina engrossada até virar geleia: bombas incendiárias, lança-chamas. Um tratado internacional proíbe seu uso contra civis.",
    points: [
      "Pegajoso: gruda no que toca e escorre devagar.",
      "Pega fogo fácil, e leva a chama para onde quer que grude.",
      "Queima muito mais tempo que a gasolina.",
      "Água não ajuda: ele continua queimando.",
    ],
  },
  varnium: {
    about:
      "Não é um material real: um metal pesado e absurdamente forte, inventado para esta biblioteca. Use-o quando algo tem de aguentar.",
    points: [
      "Segura quase tudo o que se atira nele.",
      "Entorta bastante antes de rasgar.",
      "Fogo comum não o amolece nem derrete.",
      "Conduz eletricidade, como todo metal honesto.",
    ],
  },
  kinetium: {
    about: "Um metal inventado que absorve pancadas. Um instante depois da última, devolve a energia num só pulso.",
    points: [
      "O pulso joga para longe tudo em volta, não só o agressor.",
      "Fogo comum não o amolece.",
      "Mostra a carga que tem: quanto mais absorveu, mais depressa pulsam suas veias violeta.",
      "Precisa de uma pancada forte o bastante: uma fraca se esvai sem pulso.",
    ],
  },
  aegis_metal: {
    about: "Um metal inventado, leve como o titânio e muito mais forte. Desenhe um escudo dele, ou um casco inteiro.",
    points: [
      "Segura mais que qualquer blindagem real da mesma espessura.",
      "Um escudo dele pesa cerca da metade de um de aço.",
      "Engole o choque do impacto, e continua duro num fogo comum.",
    ],
  },
  bedrock: {
    about:
      "A rocha real que há debaixo de todo solo, aqui inquebrável. Suas próprias ideias podem se apoiar nela sem medo.",
    points: [
      "Nada o quebra, amassa, move, derrete ou queima.",
      "Nem mesmo neutrônio ou antimatéria deixam marca.",
      "Use-o em pisos, armações e no que mais precisar ficar no lugar.",
    ],
  },
};
