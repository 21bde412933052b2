// The names and descriptions of the targets in Portuguese.
import type { ContentTranslation } from "../../tables";

/**
 * Maps each target's id to the Portuguese name and, for many entries, a description to display.
 * The keys are plain strings, so the compiler accepts a misspelled or forgotten id, and a lookup
 * with an unknown id yields undefined at run time. Entries such as steel12 and rha50 carry a name
 * alone, so readers must cope without a description. The prose quotes figures as fixed text, so
 * nothing recalculates them: for t34_85, 45 mm at 60° gives 45 / cos 60° = 90 mm. Some
 * descriptions lean on another entry, as circuit_fused does on circuit_short, so reword such pairs
 * together.
 */
export const TARGET_TEXTS_PT: Readonly<Record<string, ContentTranslation>> = {
  // Plates, blocks and fillings
  steel3: {
    name: "Chapa de aço doce 3 mm",
    description: "Chapa fina: freia uma bala de pistola, mas não a segura.",
  },
  steel6: { name: "Chapa de aço doce 6 mm", description: "Segura tiro de pistola, mas não de fuzil." },
  steel12: { name: "Chapa de aço doce 12 mm" },
  rha25: { name: "RHA 25 mm", description: "A blindagem lateral de um tanque leve." },
  rha50: { name: "RHA 50 mm" },
  rha100: { name: "RHA 100 mm", description: "Tão grossa quanto a frente de um tanque pesado do tempo da guerra." },
  hha12: {
    name: "Aço endurecido 12 mm",
    description: "Duro o bastante para quebrar balas, e duro o bastante para rachar.",
  },
  al25: { name: "Alumínio 5083 25 mm", description: "O casco de um transporte blindado leve." },
  titanium20: { name: "Titânio 20 mm" },
  copper20: { name: "Cobre 20 mm", description: "Metal macio, que escoa em volta do tiro em vez de quebrar." },
  lead30: { name: "Chumbo 30 mm", description: "O mais macio dos metais, e pesado." },
  glass6: { name: "Vidro 6 mm", description: "Uma vidraça comum de janela." },
  gold50: { name: "Placa de ouro 50 mm", description: "Macia, pesadíssima e nada em conta como blindagem." },
  diamond30: { name: "Placa de diamante 30 mm", description: "Nada é mais duro, e mesmo assim se estilhaça." },
  varnium100: {
    name: "Placa de varnium 100 mm",
    description: "Um metal inventado que quase nada atravessa.",
  },
  kinetium50: { name: "Placa de Kinetium 50 mm", description: "Absorve a pancada e depois a devolve." },
  laminated_glass: {
    name: "Vidro laminado",
    description: "Duas lâminas de vidro com uma camada de plástico no meio: racham, mas ficam inteiras.",
  },
  ceramic_backed: {
    name: "Cerâmica + UHMWPE",
    description: "A cerâmica quebra a bala, e a fibra atrás dela apanha os pedaços.",
  },
  composite_armor: {
    name: "Blindagem composta",
    description: "Aço, cerâmica, aramida e mais aço para o que sobrar.",
  },
  spaced: {
    name: "Blindagem espaçada",
    description: "A primeira chapa desestabiliza o tiro, e o vão lhe dá espaço para tombar.",
  },
  car_door: { name: "Porta de carro", description: "Duas chapas finas com ar no meio: só protege em filme." },
  sandbag_wall: {
    name: "Parede de sacos de areia",
    description: "A areia solta absorve o que atravessaria madeira sem parar.",
  },
  vest: { name: "Colete sobre um tronco", description: "Cerâmica e fibra sobre um peito de gelatina." },
  concrete150: { name: "Concreto 150 mm", description: "Uma parede fina de bunker, de concreto não armado." },
  brick200: { name: "Parede de tijolos 200 mm" },
  granite300: { name: "Granito 300 mm", description: "Um bloco de rocha maciça." },
  wood200: { name: "Tora de carvalho 200 mm" },
  ice120: { name: "Bloco de gelo 120 mm", description: "Um impacto, e ele racha de lado a lado." },
  gelatin300: { name: "Gelatina balística 300 mm", description: "O bloco padrão dos testes de ferimento." },
  soil300: { name: "Solo compactado 300 mm" },
  era_block: {
    name: "Blindagem reativa sobre RHA",
    description: "Explosivo entre duas chapas duras, na frente de 50 mm de RHA.",
  },
  fuel_cell: {
    name: "Tanque de combustível",
    description: "Diesel entre paredes finas de aço: primeiro vaza, depois queima.",
  },
  water_cell: {
    name: "Tanque d'água",
    description: "A água não tem para onde ir, e o impacto arrebenta o tanque por dentro.",
  },
  napalm_cell: { name: "Tanque de napalm", description: "O que escorre gruda em tudo, e ali queima." },
  ammo_rack: {
    name: "Paneleiro de munição",
    description:
      "Cinco munições entre uma chapa de blindagem e um painel de alívio solto. Acerte uma com força, e elas pegam fogo; o painel deixa o fogo sair.",
  },
  primed_charge: {
    name: "Carga escorvada",
    description:
      "Um bloco de C-4 com uma faixa de iniciador polimérico na face. Acerte a faixa: ela acende onde o C-4 puro não acende, e leva o bloco inteiro junto.",
  },
  vehicle_side: {
    name: "Veículo em corte",
    description:
      "Um transporte simples, aberto ao meio: atrás da placa frontal, o espaço da tripulação, depois a munição, o tanque de combustível e o motor. O que dá errado depende de até onde o tiro chega.",
  },

  // Tanks and armoured vehicles
  t34_85: {
    name: "T-34-85",
    description:
      "A inclinação fez a fama deste tanque: sua placa frontal, 45 mm a 60°, dá tanto aço para atravessar quanto 90 mm na vertical, e tiros leves resvalam nela. O motor queima diesel, e a munição fica no piso, debaixo da tripulação.",
  },
  pz4h: {
    name: "Panzer IV Ausf. H",
    description:
      "Só a frente do casco e a placa do motorista são fortes: 80 mm de aço endurecido, mas quase na vertical. No resto a blindagem é fina. Há gasolina debaixo do piso, e a munição fica em paneleiros em volta da tripulação.",
  },
  tiger_i: {
    name: "Tiger I",
    description:
      "Cem milímetros de aço na vertical, sem inclinação que ajude: o Tiger pagou a blindagem em peso. O motor bebe gasolina, e a munição enche as laterais do casco, dos dois lados da tripulação.",
  },
  panther_g: {
    name: "Panther Ausf. G",
    description:
      "A frente inclinada, 80 mm a 55°, segurava quase todos os canhões da época, mas as laterais finas cediam a quase todos. A torre alta é o ponto fraco. O motor é a gasolina, e a munição fica nas laterais do casco, sobre as esteiras.",
  },
  sherman_m4a3: {
    name: "M4A3 (76) W Sherman",
    description:
      "O W é de wet stowage, estocagem molhada: a munição saiu das laterais do casco para caixas com camisa d'água no piso. Antes, a maioria dos Sherman atingidos queimava; depois, poucos. O glacis tem 63 mm a 47°, e o motor queima gasolina.",
  },
  is2: {
    name: "IS-2",
    description:
      "O canhão de 122 mm bate forte, mas atira devagar, porque se carrega em dois tempos: primeiro a granada, depois a carga. As duas ficam guardadas separadas, no piso. Na frente há aço fundido, 120 mm a 60°; o motor é a diesel.",
  },
  tiger2: {
    name: "Tiger II",
    description:
      "O Tigre Real. Seu glacis inclinado tem cento e cinquenta milímetros de espessura, a frente da torre, cento e oitenta, e o longo canhão de 8,8 cm alcança longe. A caixa de marchas fica na frente do casco, e há munição no nicho da torre, atrás da tripulação.",
  },
  maus: {
    name: "Panzer VIII Maus",
    description:
      "Cento e oitenta e oito toneladas: nunca se construiu tanque mais pesado. O diesel aciona dois geradores, e motores elétricos movem as esteiras. Atrás da blindagem frontal grossa, o motorista fica fechado sozinho na frente do casco, longe da tripulação do canhão de 128 mm.",
  },
  t55: {
    name: "T-55",
    description:
      "Contando o T-54, do qual ele nasceu, foram construídos cerca de cem mil: nenhum tanque foi mais comum. O casco é baixo, e os tiros resvalam na torre redonda de aço fundido. A munição se espalha pelo compartimento de combate e fica até dentro dos tanques de combustível.",
  },
  m103: {
    name: "M103",
    description:
      "Um tanque pesado existia para matar outros tanques pesados de longe, enquanto os mais leves faziam o resto. Seu longo canhão de 120 mm recebe granada e carga em duas partes e precisa de dois municiadores. A frente do casco e a torre são fundidas, e o motor queima gasolina.",
  },
  m60a1: {
    name: "M60A1 Patton",
    description:
      "Casco e torre são fundidos, e o glacis tem 109 mm a 65°. O comandante tem uma cúpula só dele acima do canhão de 105 mm. A munição fica no compartimento da tripulação, sem nada entre as duas; o motor é a diesel.",
  },
  t72: {
    name: "T-72",
    description:
      "O glacis é um sanduíche de aço, fibra de vidro e aço, 205 mm a 68°, num casco muito baixo. As cargas ficam num carrossel no piso, bem debaixo da tripulação. Quando elas explodem, a torre levanta voo.",
  },
  t72_era: {
    name: "T-72 com blindagem reativa",
    description:
      "Um T-72 coberto de blocos explosivos. O jato de uma carga oca os dispara, e as chapas que voam para os lados o cortam em pedaços. Um dardo pesado passa quase sem notar.",
  },
  m1a2: {
    name: "M1A2 Abrams",
    description:
      "Blocos de blindagem composta cobrem a frente; os das faces da torre levam urânio empobrecido. A munição fica no nicho traseiro, atrás de uma porta corta-fogo e debaixo de painéis de alívio: quando queima, o fogo vai para cima, não para dentro.",
  },
  merkava4: {
    name: "Merkava Mk 4",
    description:
      "O diesel de 1.500 hp fica na frente e protege a tripulação: um tiro de frente precisa antes passar pelo glacis, pelo combustível e pelo motor. No compartimento traseiro, a munição fica em recipientes à prova de fogo.",
  },
  leopard2a6: {
    name: "Leopard 2A6",
    description:
      "Uma ponta de flecha achatada de chapas espaçadas forma a frente da torre, e um canhão de 120 mm muito longo dá mais velocidade aos dardos. Parte da munição fica no nicho, debaixo de painéis de alívio, e o resto no casco, onde nada deixa o fogo sair.",
  },
  challenger2: {
    name: "Challenger 2",
    description:
      "O canhão se carrega em duas partes, primeiro a granada e depois a carga. As cargas ficam em caixas com camisa d'água, abaixo do anel da torre. Não há painéis de alívio: o que a água não apaga queima lá dentro.",
  },
  bmp1: {
    name: "BMP-1",
    description:
      "Este transporte nada, e paga por isso na blindagem: dezenove milímetros, no melhor dos casos, seguram estilhaços e tiros de fuzil, e nada mais. Experimente nele as munições de canhão automático.",
  },
  m113: {
    name: "M113",
    description:
      "O casco é uma caixa soldada de chapas de alumínio, com 38 mm de espessura. O alumínio não lasca como o aço: ele se solta da face interna em lâminas largas.",
  },
  x_lontra: {
    name: "Lontra (experimental)",
    description:
      "Um tanque leve que nunca foi construído. O casco de alumínio é leve o bastante para viajar de avião, e por isso o canhão de 105 mm precisa de um recuo longo e de um freio de boca. Chapas de aço duro vão aparafusadas com ar atrás, e a munição fica numa camisa d'água debaixo do piso da torre.",
  },
  x_basilisco: {
    name: "Basilisco (experimental)",
    description:
      "Nenhum exército construiu este tanque pesado. Cerâmica atrás de uma face dura despedaça o que bate nele. Toda a munição do canhão de 130 mm fica no nicho, longe da tripulação, atrás de uma porta e debaixo de painéis de alívio.",
  },
  x_caudal_mk2: {
    name: "Caudal Mk II (experimental)",
    description:
      "O primeiro tanque experimental, redesenhado chapa por chapa. O casco é longo e baixo, e a torre pequena leva um canhão de 120 mm que um carregador automático alimenta a partir do nicho. A frente é de chapas de aço espaçadas, sem cerâmica nenhuma.",
  },
  x_ariete_mk2: {
    name: "Aríete Mk II (experimental)",
    description:
      "O tanque de referência todo de aço, redesenhado: um glacis de face dura, uma torre fundida grossa e um canhão de 130 mm com freio de boca. A munição fica desprotegida no piso do casco. É a régua dos outros projetos.",
  },
  x_caudal: {
    name: "Caudal (experimental)",
    description:
      "Um glacis espaçado e mais nada, com face dura, ar e aço grosso, num casco longo e baixo debaixo de uma torre muito pequena.",
  },
  x_ferrolho: {
    name: "Ferrolho (experimental)",
    description:
      "Protege a tripulação pelo arranjo: ela vai sentada na traseira, atrás de uma plataforma dianteira sem nada dentro. O preço é um veículo muito mais comprido que seu conteúdo.",
  },
  x_ariete: {
    name: "Aríete (experimental)",
    description:
      "Aço grosso e simples, a referência para julgar as blindagens espaçadas e inclinadas. A munição fica no piso, e nenhum painel de alívio deixa o fogo sair.",
  },
  x_vespa: {
    name: "Vespa (experimental)",
    description:
      "Um casco de alumínio com uma chapa fina e dura espaçada à frente, e munição nas laterais, sobre as esteiras. O alumínio rasga e esquenta do seu jeito: compare com o aço.",
  },
  t34_85_varnium: {
    name: "T-34-85 (glacis de varnium)",
    description: "O T-34-85 com a placa frontal de varnium, o metal inventado que quase nada atravessa.",
  },
  t34_85_kinetium: {
    name: "T-34-85 (glacis de Kinetium)",
    description: "O T-34-85 com a placa frontal de Kinetium, o metal inventado que devolve as pancadas.",
  },

  // Civil vehicles
  car_classic_compact: {
    name: "Compacto clássico de motor traseiro",
    description:
      "Um carro popular de duas portas dos anos 1970, com um boxer de quatro cilindros refrigerado a ar atrás do eixo traseiro, em corte pelo banco do motorista. Tem 4,07 m de comprimento e 1,50 m de altura, com 2,40 m de entre-eixos. O estepe e o tanque de gasolina de 41 L ficam debaixo do capô dianteiro, o painel é de aço sem estofamento, e o câmbio e o cárter são de magnésio. A lataria foi desenhada com 6 mm de espessura, contra menos de 1 mm no carro real, para não se desfazer num celular, o que deixa a carroceria mais rígida que a real.",
  },
  car_compact_hatch: {
    name: "Hatch compacto",
    description:
      "Um carro pequeno de três portas com um quatro cilindros transversal de 1,0 L na frente, em corte pelo banco do motorista. Tem 3,69 m de comprimento e 1,45 m de altura, com 2,36 m de entre-eixos. O estepe fica no cofre dianteiro, atrás do motor, e o tanque de gasolina de 50 L, debaixo do banco traseiro. A lataria foi desenhada com 6 mm de espessura, contra menos de 1 mm no carro real, para não se desfazer num celular, o que deixa a carroceria mais rígida que a real.",
  },
  car_sedan: {
    name: "Sedã médio",
    description:
      "Um carro de família de quatro portas, em corte pelo banco do motorista. Tem 4,89 m de comprimento e 1,45 m de altura. O motor 2.5 de quatro cilindros fica atravessado no carro e aparece de topo, e o tanque de gasolina de 60 L fica debaixo do banco traseiro. A lataria foi desenhada com 6 mm de espessura, contra menos de 1 mm no carro real, para não se desfazer num celular, o que deixa a carroceria mais rígida que a real.",
  },
  van_classic: {
    name: "Van clássica",
    description:
      "Uma van de nove lugares de cabine avançada: o motorista vai sentado sobre o eixo dianteiro, atrás de uma frente chata, e o motor fica na traseira. Tem 4,51 m de comprimento e 2,04 m de altura, com 2,40 m de entre-eixos. Um quatro cilindros de 1,4 L refrigerado a água e o câmbio ficam atrás do último banco, debaixo do porta-malas, com o tanque de 45 L à frente do motor e o radiador na dianteira. A lataria foi desenhada com 8 mm de espessura, contra menos de 1 mm na van real, para não se desfazer num celular, e por isso a carroceria é mais rígida aqui.",
  },
  pickup_midsize: {
    name: "Picape de cabine dupla",
    description:
      "Uma picape de quatro portas sobre chassi de longarinas, em corte pelo banco do motorista. Tem 5,34 m de comprimento e 1,82 m de altura. O diesel 2.8 de quatro cilindros fica no sentido do comprimento, o tanque de 80 L vai pendurado debaixo do chassi, e a caçamba aberta se apoia em feixes de molas. A lataria foi desenhada com 8 mm de espessura, contra menos de 1 mm na real, e por isso a carroceria é mais rígida aqui.",
  },
  suv_offroad: {
    name: "4x4 fora de estrada",
    description:
      "Um off-road de duas portas sobre chassi de longarinas, em corte pelo banco do motorista. Tem 4,24 m de comprimento com o estepe e 1,87 m de altura, sobre pneus de 83 cm e eixos rígidos. Um V6 3.6 o move, um santantônio passa sobre os bancos, e o tanque de gasolina de 66 L vai pendurado debaixo do chassi. A lataria foi desenhada com 9 mm de espessura, contra cerca de 1 mm no real, e por isso a carroceria é mais rígida aqui.",
  },
  car_sports_coupe: {
    name: "Cupê esportivo de motor traseiro",
    description:
      "Um cupê 2+2 baixo, em corte pelo banco do motorista. Tem 4,52 m de comprimento e 1,30 m de altura, e por isso o motorista vai bem deitado. O boxer 3.0 biturbo de seis cilindros fica pendurado atrás do eixo traseiro, e o porta-malas e o tanque de gasolina de 63 L ficam na frente. A lataria foi desenhada com 8 mm de espessura, contra cerca de 1 mm no carro real, e por isso a carroceria é mais rígida aqui.",
  },
  car_supercar: {
    name: "Superesportivo V12 de motor central",
    description:
      "Uma cunha de dois lugares, em corte pelo banco do motorista. Tem 4,78 m de comprimento e só 1,14 m de altura: o motorista vai deitado lá embaixo no monocoque, o V12 de 6,5 L fica atrás dele, e os tanques de gasolina, entre os dois. O monocoque de fibra de carbono foi desenhado em fibra de vidro e a lataria tem 8 mm de espessura, e por isso a carroceria é mais rígida que a do carro real.",
  },
  car_formula: {
    name: "Monoposto de Fórmula",
    description:
      "Um carro de corrida de efeito solo, cortado no comprimento, bem pelo meio. Tem 5,6 m de comprimento, com 3,6 m de entre-eixos, e menos de um metro de altura. O piloto vai quase deitado debaixo do halo de titânio, com um tanque flexível de borracha às costas e o V6 turbo de 1,6 L atrás dele. A célula e as asas de fibra de carbono foram desenhadas em fibra de vidro e mais grossas que as reais, e por isso o carro é mais rígido aqui.",
  },
  motorcycle_standard: {
    name: "Moto urbana",
    description:
      "Uma moto de rua de 160 cm³, cortada no comprimento. Tem 2,03 m de comprimento e 1,09 m de altura. O monocilindro refrigerado a ar fica pendurado num quadro diamante de aço, debaixo do tanque de gasolina de 16 L, e as rodas são de 18 polegadas. Tubos e carenagens foram desenhados mais grossos que os reais, e por isso a moto é mais rígida aqui.",
  },
  bus_school: {
    name: "Ônibus escolar",
    description:
      "Um ônibus escolar bicudo, de capô curto, em corte pelo banco do motorista. Tem 12,2 m de comprimento e 3,1 m de altura. O diesel de seis cilindros em linha, de 6,7 L, fica à frente do motorista, doze fileiras de bancos estofados de encosto alto vêm atrás dele, e o tanque de 227 L vai pendurado depois do eixo traseiro. A lataria foi desenhada com 20 mm de espessura, contra 1 a 2 mm na real, e por isso a carroceria é mais rígida aqui.",
  },
  truck_tractor: {
    name: "Cavalo mecânico",
    description:
      "Um cavalo mecânico europeu de dois eixos com cabine leito de teto alto, em corte pelo banco do motorista e mostrado sem a carreta. Tem 5,7 m de comprimento e 3,8 m de altura. O diesel de seis cilindros em linha, de 13 L, fica debaixo da cabine, uma cama fica atrás do motorista, a quinta roda fica sobre o eixo traseiro, e o tanque de diesel vai pendurado entre os eixos. A lataria foi desenhada com 16 mm de espessura, contra cerca de 1 mm na cabine real, e por isso a cabine é mais rígida que a real.",
  },
  tractor_farm: {
    name: "Trator agrícola",
    description:
      "Um trator médio de tração nas quatro rodas, cortado no comprimento, por onde o operador vai sentado. Tem 4,9 m de comprimento e 2,95 m de altura até o teto da cabine, sobre rodas traseiras de 1,85 m. O seis cilindros em linha de 6,8 L fica debaixo do capô comprido, o câmbio de ferro fundido e o eixo traseiro são a espinha dorsal, e o engate de três pontos vai pendurado atrás. A lataria foi desenhada com 16 mm de espessura, contra 1 a 2 mm na real, para não se desfazer neste tamanho, o que enrijece a carroceria.",
  },
  crawler_dozer: {
    name: "Trator de esteiras",
    description:
      "Uma máquina de quarenta toneladas, da maior categoria, em corte por onde o operador vai sentado. Atrás da lâmina em U de 2 m, um seis cilindros em linha de 15,5 L e um conversor de torque ficam entre as esteiras. A cabine de vidro repousa em coxins de borracha, com o tanque de combustível e o escarificador atrás. A lataria foi desenhada com 25 mm de espessura para não se desfazer neste tamanho.",
  },
  killdozer: {
    name: "Killdozer",
    description:
      "O trator blindado que atravessou Granby, no Colorado, em 2004. Chapas de aço com concreto no meio, em alguns pontos com mais de 30 cm de espessura, fecham a cabine, o motor e o radiador. Não tem janelas: o motorista ia numa cabine selada, com ar-condicionado, de olho na imagem de três câmeras protegidas. Tiros de fuzil e cargas explosivas não lhe fizeram nada.",
  },

  // Aircraft and military vehicles
  plane_light: {
    name: "Avião leve de quatro lugares",
    description:
      "Um avião de asa alta para treino e turismo, em corte pelo assento do piloto. Tem 8,28 m de comprimento e 2,72 m de altura. Um boxer de quatro cilindros de 180 hp gira a hélice, e o tanque de combustível fica na raiz da asa, sobre a cabine, com gasolina comum no lugar da de aviação. O revestimento de alumínio foi desenhado umas dez vezes mais grosso que os 0,6 mm reais, e por isso a estrutura é mais rígida aqui.",
  },
  humvee_m1151: {
    name: "M1151 Humvee",
    description:
      "A viatura armada de blindagem reforçada, em corte pelo banco do motorista. Tem 4,93 m de comprimento e 1,87 m de altura até o teto, com um V8 diesel de 6,5 L na frente. O para-brisa é de vidro blindado grosso, piso e teto são de aço de blindagem, e o atirador fica em pé no anel do teto, com a metralhadora .50 atrás do escudo. A carroceria de alumínio foi desenhada com 10 mm de espessura, o que a deixa mais rígida que a real.",
  },
  jet_f16c: {
    name: "F-16C Fighting Falcon",
    description:
      "O caça monomotor, cortado no comprimento, bem pelo meio. Tem 15,06 m de comprimento e 5,09 m de altura até a ponta da deriva. O piloto vai reclinado 30° num assento ejetável, debaixo de uma bolha de policarbonato. Atrás dele o combustível fica sobre a entrada de ar em S, com diesel no lugar do querosene, e um turbofan com pós-combustor enche a cauda. O revestimento foi desenhado várias vezes mais grosso que o real, e por isso a estrutura é mais rígida aqui.",
  },
  heli_ah64d: {
    name: "AH-64D Apache",
    description:
      "A versão Longbow, em corte pelos dois assentos blindados: o atirador embaixo, na frente, e o piloto mais alto, atrás de um anteparo de policarbonato contra explosões. A alumina faz o papel do carbeto de boro dos assentos. O rotor está desenhado inteiro: 14,6 m de ponta a ponta, num helicóptero de 17,7 m de comprimento. O canhão, a caixa de transmissão, dois tanques autosselantes com o paiol de munição entre eles e o cone de cauda estão no corte; as duas turbinas, fora dele. O revestimento foi desenhado com 17 mm de espessura, contra 1 a 2 mm no real, e por isso a estrutura é mais rígida que a real.",
  },
  heli_mi24v: {
    name: "Mi-24V Hind",
    description:
      "Atirador e piloto vão atrás de para-brisas blindados, sobre um piso de titânio, acima da torre sob o nariz, com sua metralhadora Yak-B de 12,7 mm. Atrás deles fica a cabine de tropa, vazia, com combustível debaixo e atrás dela. Uma turbina TV3-117 está projetada no corte. O helicóptero tem 17,5 m de comprimento, 20,6 m com o rotor. O revestimento foi desenhado com 18 mm de espessura em vez de 1 a 2 mm, o que enrijece a estrutura.",
  },

  // Dummies
  dummy_standing: {
    name: "Boneco em pé",
    description:
      "Uma pessoa de 1,75 m em corte sagital. Cada tecido, da pele à medula, tem suas próprias propriedades.",
  },
  dummy_sitting: {
    name: "Boneco sentado",
    description:
      "A postura de um tripulante de torre, 1,30 m do piso ao alto da cabeça. O posto do atirador de todo tanque é construído em volta desta figura.",
  },
  dummy_reclined: {
    name: "Boneco reclinado (motorista)",
    description:
      "O motorista, deitado para trás como num blindado baixo. Com 0,82 m de altura, é isto que cabe debaixo do teto de um casco.",
  },
  dummy_vest: {
    name: "Boneco com colete balístico",
    description:
      "Uma pessoa com colete porta-placas, com cerâmica e seu apoio sobre o peito. Atire a mesma munição no boneco em pé para ver quanto valem as placas.",
  },
  dummy_torso: {
    name: "Tronco isolado",
    description:
      "Só o tronco: costelas, esterno, coluna segmentada, pulmão, coração, fígado, baço, rim e as alças do intestino.",
  },
  dummy_head: {
    name: "Cabeça isolada",
    description:
      "Um crânio de osso cortical com encéfalo, cerebelo e tronco encefálico. O osso é a única parte do corpo que se comporta como um material de engenharia.",
  },

  // Structures
  bunker_casemate: {
    name: "Casamata de artilharia (Muralha do Atlântico)",
    description:
      "Um bunker costeiro de artilharia de 1943, cortado ao meio. A parede da frente tem dois metros de concreto armado, o teto quase o mesmo, e uma placa de blindagem fecha a canhoneira em degraus. Atrás dela ficam um canhão de 5 cm e seu paneleiro de munição de verdade, e uma porta à prova de gás leva à sala da guarnição.",
  },
  house_furnished: {
    name: "Casa mobiliada",
    description:
      "Uma casa de tijolos cortada da frente aos fundos, com sala, cozinha e quarto mobiliados, debaixo de uma laje de concreto e de um telhado de barro. Alvo é o que não falta: o sofá, a TV, a geladeira cheia de comida, o fogão com a panela, a cama e o guarda-roupa com as roupas.",
  },
  building_3storey: {
    name: "Prédio de três andares",
    description:
      "Um pequeno prédio de concreto armado, em corte pela escada. No térreo ficam uma padaria e a portaria, acima delas um apartamento com sala e cozinha, e no último andar um quarto com sacada, um banheiro e um escritório. Na cobertura estão a caixa d'água, os aparelhos de ar-condicionado, uma antena e um painel solar.",
  },
  safe_vault: {
    name: "Cofre de joalheria",
    description:
      "Um cofre de piso do nível que uma joalheria usa, com paredes de aço e concreto à prova de fogo. A porta tem 16 cm de espessura e leva uma placa endurecida contra brocas, trincos que entram no batente e um relocker de vidro que a tranca de vez quando se quebra. Dentro há barras de ouro, diamantes e dinheiro.",
  },
  gas_station: {
    name: "Posto de gasolina",
    description:
      "Um posto de bairro, cortado da rua aos fundos. Um tanque de parede dupla de 30 mil litros, 70% cheio de gasolina, está enterrado entre as duas ilhas de bombas, com seus tubos de sucção, enchimento e respiro; uma caixa separadora de óleo fica debaixo do meio-fio. A loja tem um caixa eletrônico com seu cofre, geladeiras de bebidas e um canto do café, e os botijões de gás ficam numa gaiola nos fundos.",
  },
  power_substation: {
    name: "Subestação de energia",
    description:
      "Uma subestação de distribuição de 69 kV, cortada no sentido da linha. A linha chega pelo pórtico e por sua cadeia de isoladores, e a bobina de bloqueio a mantém energizada. Passa pelo para-raios, pela chave seccionadora, pelo disjuntor e pelo transformador de corrente, em seus suportes de aço. O transformador de 10 MVA, com óleo, núcleo, enrolamentos, radiadores, conservador e relé Buchholz, fica na frente de uma parede corta-fogo. Na casa de comando, um banco de baterias de verdade acende as lâmpadas do painel, as luzes do teto e os refletores por dois fusíveis, e o pátio inteiro se apoia na malha de aterramento.",
  },
  water_tower: {
    name: "Caixa d'água elevada",
    description:
      "Uma torre d'água de aço, cortada ao meio, com um reservatório de 35 mil litros, 85% cheio. Ela se apoia em duas pernas contraventadas, e entre elas o tubo de subida está cheio de água, com uma junta de expansão e um registro de gaveta no poço. Uma escada com gaiola leva à passarela, e outra sobe pelo costado até o alçapão do teto, o respiro, o para-raios e a luz de sinalização. Um extravasor desce por uma perna, um indicador de boia mostra o nível, e a casa de bombas fica ao lado da torre.",
  },
  office_glass_6: {
    name: "Prédio de escritórios de vidro",
    description:
      "Um prédio de escritórios de seis andares em corte pelo poço dos elevadores, com lajes mistas sobre vigas treliçadas, pilares caixão e vidro do piso ao teto em montantes de alumínio. Cada andar tem seu forro, seu duto de ar e seu tubo de sprinkler. De baixo para cima há uma recepção com um canto da segurança, escritórios abertos, uma sala de reuniões, uma copa, uma sala de servidores com piso elevado e gás contra incêndio, uma sala da diretoria com cofre, e banheiros. A cabine do elevador pende de cabos de aço da polia de tração, com o contrapeso do outro lado: corte os cabos, e a cabine despenca pelo poço. Na cobertura ficam o ar-condicionado, a casa de máquinas do elevador, a caixa d'água e o guindaste de limpeza da fachada, com o balancim pendurado na frente do 4º andar.",
  },
  aircraft_shelter: {
    name: "Abrigo de aeronaves com um caça",
    description:
      "Um abrigo reforçado de aeronaves, cortado na largura, com um F-16C estacionado de lado no piso de concreto. O arco tem 40 cm de concreto armado sobre um forro de aço corrugado. O caça mostra o radar, a cabine com um assento ejetável vazio, a entrada de ar em S, o motor com pós-combustor, o trem de pouso e os tanques da fuselagem, com diesel no lugar do querosene. Um carrinho de combustível debaixo do nariz tem a mangueira no ponto de abastecimento, com calços nas rodas e um cabo de aterramento até o piso. Em volta ficam o carrinho de ferramentas, o carrinho de oxigênio, uma bancada com morsa, um extintor sobre rodas e um tambor de óleo hidráulico, e do arco pendem lâmpadas.",
  },
  military_checkpoint: {
    name: "Posto de controle militar",
    description:
      "O portão de uma base militar, cortado no sentido da via. O trânsito encontra uma placa de pare, duas barreiras New Jersey de concreto em chicane, garras fura-pneus, uma lombada e uma cancela erguida. A guarita de tijolos tem uma janela blindada em camadas, uma mesa de rádio e um suporte de fuzis atrás dos sacos de areia, e ao lado dela fica um muro de gabiões cheios de terra com concertina por cima. A torre de vigia de madeira leva um parapeito de sacos de areia, uma metralhadora, um holofote e uma rede de camuflagem. Atrás do muro de concreto em T esperam caixas de munição de fuzil de verdade e um gerador a diesel com seu galão: cuidado com o rumo dos estilhaços.",
  },
  bunker: {
    name: "Bunker de concreto",
    description:
      "Uma parede simples de concreto com uma barra de aço dentro e, atrás dela, um armário cheio de pólvora negra.",
  },

  // Nuclear set-ups
  crit_bare: {
    name: "Bloco estável de plutônio",
    description: "Um bloco nu de plutônio. Só pipoca, até ser espremido ou receber nêutrons quentes.",
  },
  crit_reflected: {
    name: "Bloco de plutônio com iniciador",
    description:
      "Um bloco de plutônio numa casca de berílio, que lhe devolve os nêutrons. Acerte o iniciador à esquerda: esmagado, ele solta os nêutrons quentes que iniciam a cadeia.",
  },
  chain_pair: {
    name: "Dois blocos de plutônio",
    description:
      "Dois blocos em refletores, dos quais só o da esquerda tem um iniciador. Esmague-o, e o primeiro bloco explode; seus nêutrons cruzam o vão e acendem o segundo.",
  },
  crit_rod: {
    name: "Núcleo crítico com barra de controle",
    description:
      "Um núcleo de urânio que uma barra de carbeto de boro mantém quieto. Uma pancada na ponta da barra esmaga o iniciador, e a reação em cadeia corre antes de a barra sair do núcleo.",
  },
  gun_device: {
    name: "Dispositivo tipo canhão",
    description:
      "Um canhão curto com um projétil de urânio no cano e um copo de urânio na frente da boca. Dispare uma munição na culatra aberta: ela acende a carga, que empurra o projétil para dentro do copo.",
  },
  implosion_device: {
    name: "Dispositivo de implosão",
    description:
      "Uma casca grossa de C-4 em volta de um pequeno núcleo de plutônio. Acerte a faixa na frente: a casca detona e espreme o núcleo até a reação em cadeia começar.",
  },

  // Machines and matter that no laboratory has
  circuit_field: {
    name: "Gerador de campo de força",
    description: "A bateria ergue uma bolha em volta do gerador assim que a simulação começa. Atire nela.",
  },
  circuit_fusion: {
    name: "Núcleo de fusão",
    description: "A linha de retardo dá a você alguns milissegundos para olhar o núcleo antes que ele acenda.",
  },
  circuit_vacuum: {
    name: "Gerador de falso vácuo",
    description: "A linha de retardo chega ao fim, a bolha se abre, e nada a detém.",
  },
  fusion_block: {
    name: "Núcleo de fusão (sem fios)",
    description: "Um núcleo sem fios. Ponha-o ao lado de algo nuclear e deixe a bola de fogo acendê-lo.",
  },
  jar_acid: {
    name: "Hiper-ácido num estabilizador",
    description: "Rache o estabilizador, e o ácido escorre para dentro do que estiver embaixo.",
  },
  jar_antimatter: {
    name: "Antimatéria num estabilizador",
    description: "Enquanto o estabilizador estiver inteiro, a antimatéria não encosta em nada. Quebre-o.",
  },
  jar_strange: {
    name: "Matéria estranha num estabilizador",
    description:
      "A matéria estranha transforma o que toca em mais dela mesma. O pote é a única coisa que a impede de começar.",
  },
  circuit_laser: {
    name: "Laser na bateria",
    description: "Na bateria, o laser dá um feixe vermelho, para a direita.",
  },
  circuit_laser_hv: {
    name: "Laser em alta tensão",
    description: "O mesmo laser em alta tensão: o feixe é azul, e muito mais forte.",
  },
  circuit_plasma: {
    name: "Gerador de plasma",
    description: "Depois de um breve retardo, um pulso de plasma sai para a direita. Não há um segundo.",
  },
  circuit_gamma: {
    name: "Gerador de raios gama",
    description:
      "Um cone de raios gama se abre para a direita, e um bloco de chumbo faz sombra em parte dele. Ponha explosivos na luz e na sombra, e compare.",
  },
  circuit_blackhole_timed: {
    name: "Gerador de buraco negro (com retardo)",
    description:
      "Uma linha de retardo no lugar da chave, e o buraco se abre sem a sua ajuda. Ponha dois lado a lado: os buracos giram um em volta do outro e se fundem.",
  },
  circuit_blackhole: {
    name: "Gerador de buraco negro",
    description: "Um toque na chave, e o gerador colapsa num buraco negro.",
  },

  // Circuits
  circuit_crosstalk: {
    name: "Fio isolado contra fio nu",
    description:
      "Um toque energiza os dois fios: fio vermelho isolado ao longo da chapa de aço de cima, cobre nu ao longo da de baixo. Cada chapa leva uma lâmpada, cada fio termina numa linha de retardo e numa carga. O cobre energiza a chapa dele, e a lâmpada nela acende; o fio vermelho guarda a corrente para si.",
  },
  circuit_mine: {
    name: "Mina de pressão",
    description: "Uma placa de pressão, uma bateria, um detonador e um bloco de TNT. Pise nela com algo pesado.",
  },
  circuit_delays: {
    name: "Três retardos",
    description:
      "Uma chave aciona três linhas de retardo de comprimentos diferentes, e as cargas detonam uma depois da outra.",
  },
  circuit_piezo: {
    name: "Espoleta piezoelétrica",
    description:
      "Aqui não há bateria: o cristal na frente gera o próprio pulso quando é esmagado, e isso dispara o detonador atrás da carga.",
  },
  circuit_igniter: {
    name: "Ignitor num tanque de combustível",
    description: "Um ignitor pende num tanque de gasolina, a um toque da bateria.",
  },
  circuit_ebw: {
    name: "Capacitor contra bateria",
    description:
      "Dois detonadores EBW, cada um com sua chave e sua fonte. O do capacitor dispara; o da bateria, nunca.",
  },
  circuit_radio: {
    name: "Detonação por rádio",
    description:
      "Não há fio entre as duas metades. Um toque à esquerda energiza o transmissor, e o receptor à direita dispara a carga.",
  },
  circuit_magmine: {
    name: "Mina magnética",
    description: "Nesta, nada precisa encostar: o aço que passa perto fecha o sensor.",
  },
  circuit_fuze: {
    name: "Espoleta de contato",
    description:
      "Duas chapas de cobre com um isolante no meio. Uma bala que atravessa as duas as une, e o capacitor dispara o detonador.",
  },
  circuit_spark: {
    name: "Faísca sobre gasolina",
    description: "A alta tensão salta um vão de 4 mm sobre uma bacia aberta de gasolina.",
  },
  circuit_eye: {
    name: "Olho elétrico",
    description:
      "Uma lâmpada ilumina uma fotocélula a um palmo de distância. Acenda-a, e a célula dispara a carga atrás dela.",
  },
  circuit_short: {
    name: "Curto-circuito",
    description: "Uma barra de cobre liga a bateria ao aterramento. A bateria esquenta, depois queima.",
  },
  circuit_fused: {
    name: "Curto-circuito com fusível",
    description: "O mesmo curto-circuito com um fusível na barra, que queima e salva a bateria.",
  },
};
