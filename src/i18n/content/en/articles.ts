// The English article of each material, by its id. Every other language renders it sentence by sentence, so a change
// here is a change in five tables.
import type { MaterialInfo } from "../../tables";

// What several materials share is said in one wording.
const INSULATES = "Does not conduct electricity.";
/**
 * For materials where the plain statement would be too sweeping outside the simulation: silicon
 * carbide and blood use it. The test for electricity still reads it as a denial, because it
 * contains "not conduct electricity", so the records of both must not have the device kind METAL.
 * Water says the same in a longer sentence of its own, which a change here doesn't reach.
 */
const INSULATES_HERE = "Does not conduct electricity here.";
/**
 * One sentence that makes two claims, and the tests check both against the records: the material
 * must be of the device kind METAL and it must be ferromagnetic. Five articles share it: the
 * rolled, high-hardness, cast and maraging steels, and cast iron. Mild steel words it differently,
 * with "magnets pull it". The patterns need "Conducts" with its capital and the words "is
 * magnetic" side by side. Without them these five would fall out of the counts, from 55 to 50 for
 * electricity and from 19 to 14 for magnets.
 */
const CONDUCTS_MAGNETIC = "Conducts electricity and is magnetic.";
/**
 * The counterpart for metals that a magnet leaves alone, shared by seven articles from titanium to
 * uranium-235. The words "not magnetic" have to stay together: with "isn't magnetic" neither
 * pattern for magnets would match, and the count would drop from 19 to 12, while the claim about
 * electricity would still be found. Copper, tungsten, stainless steel and the aluminium alloys
 * make the same two claims in words of their own, so they have to be changed one by one.
 */
const CONDUCTS_NOT_MAGNETIC = "Conducts electricity and is not magnetic.";
/**
 * The closing point of seven switches and sensors, which only close a circuit and bring no current
 * with them. It counts as a full point: the tripwire, for example, has a fixed number of two, and
 * would be left with one if this were dropped. No pattern in the tests looks for the wording, so
 * that can change freely as long as it stays without digits. The pressure switch and the radio
 * receiver say the same at greater length and don't use it.
 */
const NEEDS_POWER = "Needs a power source.";
/**
 * Second and last point of five articles: liver, spleen, stomach, kidney and small intestine. It
 * only holds while the material is drawn in a colour that the other organs don't have, and no test
 * here checks that, so a change of colours has to be checked against this sentence by hand. The
 * heart has a similar sentence written out in its own article, which doesn't follow a change made
 * here.
 */
const COLOUR_AMONG_ORGANS = "Its own colour sets it apart from the other organs.";
/**
 * The shorter form, without the comparison to other organs, for the cerebellum and the colon. It
 * fills the second of their two points, so it can be replaced by another sentence, but not left
 * out without changing the fixed number of points as well.
 */
const OWN_COLOUR = "Its own colour sets it apart.";
/**
 * Shared by fat, lung and brain, as the second of their two points. Skin doesn't use it: its
 * article begins the same way, but goes on to explain what the damping does, so the two wordings
 * have to be kept in step by hand. The sentence speaks for all flesh, which means that a soft
 * tissue without heavy damping would make it untrue in all three articles at once. No test here
 * compares it with the records.
 */
const DAMPED = "Heavily damped, like all flesh here.";

/**
 * The satisfies at the end checks every entry against MaterialInfo but keeps the exact keys, and
 * MaterialId is derived from them; with a type annotation of Record<string, ...> instead,
 * MaterialId would widen to any string. The keys must equal the ids of the material records, with
 * nothing missing and nothing left over. An article has three points unless the test lists another
 * number for it, and digits may stand in four articles only. Statements on electricity, magnets
 * and fire are matched by pattern, so rewording one can fail a test even when it is still true.
 */
export const MATERIAL_INFO_EN = {
  // Metals
  steel_mild: {
    about: "Everyday structural steel: car bodies, bridges, ships, garden gates; soft for a steel, and tough.",
    points: [
      "Dents and bulges a long way before it tears.",
      "Easy to push aside: armour steels take several times the effort.",
      "Conducts electricity, and magnets pull it: the electromagnet and the magnetic sensor both notice it.",
    ],
  },
  steel_rha: {
    about:
      'Rolled homogeneous armour: the standard plate of tanks since the Second World War. Penetration is counted in "millimetres of RHA", whatever the target is made of.',
    points: [
      "Bulges under a hit, then throws spall off the back face or loses a whole plug.",
      "Softer than high-hardness steel, but tougher: it bends where the harder plate cracks.",
      CONDUCTS_MAGNETIC,
    ],
  },
  steel_hha: {
    about:
      "High-hardness armour steel: the thin plates of light vehicles and guard posts, very hard and rather brittle.",
    points: [
      "Breaks up bullets on its face instead of giving way to them.",
      "Does more per thickness than RHA, but cracks when the hit is too big for it.",
      CONDUCTS_MAGNETIC,
    ],
  },
  steel_cast: {
    about: "Armour steel poured into a mould: turrets and gun shields in round shapes that no rolling mill can make.",
    points: [
      "Bulges under a hit like rolled armour, and tears a little sooner.",
      "Weaker than a rolled plate of the same thickness: its round shape has to turn the hits away.",
      CONDUCTS_MAGNETIC,
    ],
  },
  steel_304: {
    about: "Stainless steel: sinks, cutlery, milk tanks, surgical tools; it does not rust and is very ductile.",
    points: [
      "Stretches further than any other steel here before it tears.",
      "Bad at spreading heat: one end of a bar glows while you hold the other.",
      "Conducts electricity, but no magnet pulls it and no magnetic sensor notices it.",
    ],
  },
  al_5083: {
    about:
      "A weldable aluminium–magnesium alloy at a third of the weight of steel: ferries, tank trailers, the hull of the M113.",
    points: [
      "Tears and flakes where steel would dent: it has to be thick to stop a bullet.",
      "Melts early: a fire that only reddens steel turns it into a puddle.",
      "Conducts electricity well, but is not magnetic.",
    ],
  },
  al_6061: {
    about:
      "The aluminium alloy for everything: bicycles, window frames, ladders, camera tripods; light and easy to shape.",
    points: [
      "Bends, then tears: a sheet of it is a shell, not armour.",
      "Starts to bend a little later than armour aluminium, and long before aircraft aluminium.",
      "A good conductor of electricity, and not magnetic.",
    ],
  },
  titanium: {
    about:
      "A strong alloy at little more than half the density of armour steel: jet engines, artificial hips, the fastest submarines of the Soviet Union.",
    points: [
      "Bulges and loses plugs like RHA, but stops more for its weight.",
      "Spreads heat poorly: the place that is hit stays hot.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  copper: {
    about:
      "A soft, reddish metal: wires, pipes, roofs, the driving bands of shells. The liner of a shaped charge is made of it, and becomes the jet.",
    points: [
      "Conducts electricity: bare copper that touches a battery is live.",
      "Soft enough to flow: it stretches where harder metals snap.",
      "Is not magnetic.",
    ],
  },
  brass: {
    about: "An alloy of copper and zinc: cartridge cases, taps, trumpets, door handles; soft and very ductile.",
    points: [
      "Stretches instead of cracking: that is how a cartridge case survives the shot.",
      "Harder than copper, but softer than any steel.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  lead: {
    about: "A dull, very soft and very heavy metal: bullets, fishing weights, old roofs, aprons against X-rays.",
    points: [
      "Mushrooms on anything hard: a lead bullet spreads out instead of going in.",
      "Melts early: a hard enough hit brings all the heat it needs.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  tungsten: {
    about:
      "Tungsten heavy alloy: one of the densest materials that can be had by the tonne. It makes armour-piercing cores and the long-rod penetrators of tank guns (APFSDS).",
    points: [
      "Mushrooms at the tip while it goes in, and wears away until the rod is used up.",
      "Stays solid long after steel has melted.",
      "Conducts electricity but is not magnetic: no magnetic sensor sees the dart coming.",
    ],
  },
  du: {
    about:
      "What is left of uranium when most of the fissile part has been taken out. It is dense and strong: long-rod penetrators, armour inserts, counterweights.",
    points: [
      "Wears away from the tip and stays pointed: it goes deeper than a rod that mushrooms.",
      "A little heavier than tungsten, but it melts much sooner.",
      "Throws neutrons back: round a nuclear core it serves as the tamper.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  cast_iron: {
    about:
      "Iron with plenty of carbon, poured into moulds: pans, stoves, engine blocks, old cannonballs; hard and brittle.",
    points: [
      "Breaks into pieces instead of bending.",
      "Cracks under a blow that would only dent mild steel.",
      CONDUCTS_MAGNETIC,
    ],
  },
  magnesium: {
    about: "The lightest metal that machines are built of: gearbox cases, laptop shells, steering wheels, flares.",
    points: [
      "Weighs even less than aluminium, and gives way sooner.",
      "Catches fire when it gets hot enough, and burns with a blinding white flame.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  al_7075: {
    about:
      "The aluminium of aircraft, climbing gear and rifles: nearly twice as strong as the ordinary aluminium alloys.",
    points: [
      "Hard to dent for an aluminium, and quick to crack once it gives way.",
      "Melts a little sooner than the other two aluminium alloys.",
      "Conducts electricity and, like all aluminium, is not magnetic.",
    ],
  },
  steel_maraging: {
    about:
      "An extremely strong steel, hardened by hours in an oven: rocket cases, landing gear, fencing blades, the caps of shells.",
    points: [
      "Hardly gives way, and breaks suddenly when it does.",
      "The hardest steel here to push aside: even high-hardness steel yields sooner.",
      CONDUCTS_MAGNETIC,
    ],
  },
  tantalum: {
    about:
      "A heavy, ductile metal that hardly any acid attacks: phone capacitors, bone implants, explosively formed penetrators (EFP).",
    points: [
      "Stretches a long way without tearing: a blast can shape it into a slug in flight.",
      "Melts only at a great heat, later than any other real metal here.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },

  // Ceramics, stone and ground
  glass: {
    about: "Sand, soda and lime, melted together: windows, bottles, jars; hard, brittle and cheap.",
    points: [
      "Shatters at once: the cracks run far beyond the spot that was hit.",
      "Transparent: you can see through it, and so can a laser.",
      INSULATES,
    ],
  },
  alumina: {
    about: "Aluminium oxide, the common armour ceramic: spark plugs, grinding wheels, the plates of body armour.",
    points: [
      "Hard enough to break a bullet, and shatters in doing so.",
      "Needs a backing that holds the pieces: put aramid or steel behind it.",
      INSULATES,
    ],
  },
  sic: {
    about: "Silicon carbide: sandpaper, grinding wheels, the brakes of fast cars, body armour.",
    points: [
      "Grinds the tip of a projectile blunt before it shatters.",
      "Harder than alumina, and lighter.",
      INSULATES_HERE,
    ],
  },
  b4c: {
    about:
      "Boron carbide: the hardest of the armour ceramics, and the lightest. Helicopter crews sit on it, since every kilogram counts there.",
    points: [
      "Breaks even hard cores, then falls to pieces itself.",
      "Swallows neutrons: between two halves of fissile metal it keeps them apart, like a control rod.",
      INSULATES,
    ],
  },
  concrete: {
    about: "Cement, sand and gravel, mixed with water and left to harden: houses, bridges, dams, bunkers.",
    points: [
      "Craters in front and throws scabs off the back.",
      "Strong when it is pressed, weak when it is pulled: that is why builders put steel in it.",
      INSULATES,
    ],
  },
  brick: {
    about: "Fired clay: walls, chimneys, ovens, garden paths.",
    points: [
      "Crumbles round the hole instead of cracking right across.",
      "Weaker than concrete, and lighter.",
      INSULATES,
    ],
  },
  granite: {
    about: "Hard rock from deep underground: kerbs, worktops, monuments, mountains.",
    points: ["Cracks along its grains and breaks off in lumps.", "Far harder to crush than concrete.", INSULATES],
  },
  ice: {
    about: "Frozen water: lakes, glaciers, hail, cold drinks; light enough to float.",
    points: [
      "Shatters like weak glass.",
      "Very slippery: whatever lands on it slides on.",
      "Melts at the first touch of heat.",
    ],
  },
  sand: {
    about: "Loose grains of rock: beaches, deserts, building sites, hourglasses.",
    points: [
      "Pours aside and soaks up the blow: that is what sandbags are for.",
      "Holds together by friction alone: without walls round it, it runs out into a heap.",
      INSULATES,
    ],
  },
  soil: {
    about: "Earth with plenty of clay: fields, ramparts, trenches; soft, damp and everywhere.",
    points: [
      "Gives way to a projectile and closes behind it.",
      "Sticks together a little: a bank of it stands steeper than one of sand.",
      INSULATES,
    ],
  },
  wc: {
    about:
      "Tungsten carbide (cemented carbide): drill bits, saw teeth, the cores of armour-piercing shot; extremely hard and stiff.",
    points: [
      "Goes in without mushrooming, or breaks into a few big pieces.",
      "Harder than any steel, but lighter and more brittle than tungsten.",
      "Conducts electricity, unlike the ceramics that it resembles.",
    ],
  },
  zirconia: {
    about: "Zirconia, a white ceramic: kitchen knives, dental crowns, scissors that never rust.",
    points: [
      "The toughest of the ceramics: it takes the hardest pull before it cracks.",
      "The heaviest of them, too: armour is mostly made of the others.",
      INSULATES,
    ],
  },
  concrete_hs: {
    about:
      "The mix for bunkers, skyscrapers and long bridges: more than twice as strong under compression as ordinary concrete.",
    points: [
      "Craters and scabs like ordinary concrete, only less for the same hit.",
      "Still weak against pulling: the far side cracks first.",
      INSULATES,
    ],
  },
  sandstone: {
    about: "Sand that pressure has turned into rock: cathedrals, castles, old town halls; easy to carve.",
    points: ["Crumbles back into grains where it is hit.", "Stronger than brick, far weaker than granite.", INSULATES],
  },
  gypsum: {
    about: "Plaster between two sheets of paper: the inner walls and ceilings of houses and offices.",
    points: [
      "A bullet hardly notices it: a wall of it hides you, but does not protect you.",
      "Lighter than water, and weaker than brick.",
      INSULATES,
    ],
  },
  asphalt: {
    about: "Gravel held together by bitumen: roads, car parks, runways.",
    points: [
      "Cracks under a hard blow, but soaks up more of it than concrete does.",
      "Softens early: a burning car leaves its mark in the road.",
      INSULATES,
    ],
  },

  // Plastics, fibres and wood
  polycarbonate: {
    about: "A clear, tough plastic: visors, riot shields, safety goggles, the inner layer of bulletproof windows.",
    points: [
      "Dents and catches the bullet instead of shattering.",
      "Transparent like glass, and much lighter.",
      "Does not conduct electricity, like any other plastic.",
    ],
  },
  aramid: {
    about: "A strong yellow fibre (Kevlar): bulletproof vests, helmets, work gloves, ropes; light and hard to tear.",
    points: [
      "Catches bullets like a net: a few layers slow them, many stop them.",
      "Strong only when it is pulled: pressed together, it gives way.",
      INSULATES,
    ],
  },
  uhmwpe: {
    about: "Polyethylene drawn into a fibre (Dyneema): sailing ropes, fishing lines, the lightest of armour plates.",
    points: [
      "Kilogram for kilogram, it stops more than aramid.",
      "Melts early: keep hot fragments away from it.",
      INSULATES,
    ],
  },
  fiberglass: {
    about: "Glass fibres in resin: boats, surfboards, bathtubs, car bodies; light, stiff and easy to mould.",
    points: ["Splinters and frays round the hole instead of denting.", "Weaker than aramid, and heavier.", INSULATES],
  },
  rubber: {
    about: "Springy, stretchy and hard to wear out: tyres, hoses, seals, engine mountings.",
    points: [
      "Stretches a long way and springs back: the hole is smaller than the bullet.",
      "Catches fire when it gets hot, and burns on and on.",
      INSULATES,
    ],
  },
  foam_pu: {
    about: "Plastic full of air: sofas, mattresses, the insulation of fridges and houses.",
    points: [
      "Stops nothing, but softens a slow blow.",
      "Catches fire, burns fast and passes the flame on.",
      "Does not conduct electricity, being mostly air.",
    ],
  },
  wood_oak: {
    about: "A hard, heavy wood: furniture, barrels, floors, the old ships of the line.",
    points: [
      "Splinters along the grain, most of all where the projectile comes out.",
      "Slow to catch fire, but then it burns for a long time.",
      INSULATES,
    ],
  },
  wood_pine: {
    about: "A light, cheap softwood: pallets, roof frames, crates, Christmas trees.",
    points: [
      "Softer than oak: a projectile loses less speed in it.",
      "Catches fire sooner than oak, and burns out sooner.",
      INSULATES,
    ],
  },

  // Bodies
  gelatin: {
    about:
      "Gelatin mixed to resist like flesh: the standard target of ballistics laboratories. It shows how deep a bullet goes and how far it opens up.",
    points: [
      "Opens a cavity wider than the bullet, which closes again a moment later.",
      "Transparent: the whole path stays visible.",
      "Melts at the warmth of a hand.",
    ],
  },
  skin: {
    about: "The outer layer of the dummies: thin, tough and elastic.",
    points: [
      "Stretches before it lets a bullet in, and resists more than the flesh under it.",
      "Heavily damped: it soaks up a blow instead of springing back.",
      "The body does not conduct electricity in this simulator.",
    ],
  },
  fat: {
    about: "The soft layer under the skin: padding, warmth and a reserve for bad times.",
    points: ["Resists a projectile less than muscle does.", DAMPED],
  },
  muscle: {
    about: "The flesh that moves the body: dense, moist and full of blood.",
    points: [
      "Slows a bullet more than any other soft tissue under the skin: the flesh is flung aside, tears along the path, and closes again when the bullet has gone.",
      "Makes up most of the dummies.",
    ],
  },
  organ: {
    about: "The soft parts without a material of their own (bladder, gullet, eyes, large arteries).",
    points: ["Tears more easily than muscle.", "One colour has to do for all of them."],
  },
  lung: {
    about: "The organ that breathes: a sponge of tiny air sacs.",
    points: ["Mostly air: a bullet loses little speed in it.", DAMPED],
  },
  brain: {
    about: "Soft nerve tissue: the control room of the body, well packed inside the skull.",
    points: ["The softest tissue here: without the skull round it, it is helpless.", DAMPED],
  },
  bone: {
    about: "The hard outer layer of every bone: light, stiff, and stronger than concrete.",
    points: [
      "Cracks and splinters like an engineering material, not like flesh.",
      "Turns a bullet aside or breaks it up: the splinters fly on as fragments.",
    ],
  },
  cartilage: {
    about: "Firm, elastic tissue: joints, ears, the windpipe, the link between ribs and breastbone.",
    points: ["Bends where bone breaks.", "Tougher than any soft organ."],
  },
  heart: {
    about: "The muscle that pumps the blood: as big as a fist, and never at rest.",
    points: [
      "Tougher than the other organs: it is solid muscle.",
      "Its own colour sets it apart from the organs round it.",
    ],
  },
  cerebellum: {
    about: "The small brain under the cerebrum: it keeps the balance and times every movement.",
    points: ["As soft as the rest of the brain.", OWN_COLOUR],
  },
  liver: {
    about: "The largest organ inside the body: it cleans the blood, and holds a good deal of it.",
    points: ["Dense and easily torn.", COLOUR_AMONG_ORGANS],
  },
  spleen: {
    about: "The blood filter behind the stomach: small, soft and full of blood.",
    points: ["Very soft: it tears even more easily than the liver.", COLOUR_AMONG_ORGANS],
  },
  stomach: {
    about: "A muscular bag between gullet and gut: acid breaks the food down in it.",
    points: ["Thin but tough: its wall stretches well before it tears.", COLOUR_AMONG_ORGANS],
  },
  kidney: {
    about: "One of two bean-shaped filters beside the spine: it turns the waste in the blood into urine.",
    points: ["Firm: it cracks rather than stretches.", COLOUR_AMONG_ORGANS],
  },
  intestine: {
    about: "The small intestine: a long coiled tube that takes the nutrients out of the food.",
    points: ["Gives way and slides aside before it tears.", COLOUR_AMONG_ORGANS],
  },
  colon: {
    about: "Large intestine: the wide last stretch of the gut, which takes the water back.",
    points: ["Tears like the small intestine, but is wider and easier to hit.", OWN_COLOUR],
  },

  // Liquids
  blood: {
    about: "The red liquid of the heart and the great vessels: mostly water, and a little heavier.",
    points: ["Sprays out of whatever held it.", INSULATES_HERE],
  },
  water: {
    about: "The liquid of lakes, pipes and kettles. It flows, splashes and hardly lets itself be squeezed.",
    points: [
      "A fast hit drives it apart: the tank round it bursts.",
      "Boils away in a fire and leaves the tank dry.",
      "Does not conduct electricity here, unlike in a real bathroom.",
    ],
  },
  diesel: {
    about: "Diesel: the oily fuel of lorries, tanks and ships.",
    points: [
      "A hit sprays it about, and hot fragments make it catch fire.",
      "Runs out of every hole, and burns with a slower flame than petrol.",
      "Does not conduct electricity, any more than petrol does.",
    ],
  },
  gasoline: {
    about: "Petrol (gasoline): the thin, lively fuel of cars, motorcycles and chainsaws.",
    points: [
      "Quick to catch fire: a single spark is enough, and the flame runs faster than in diesel.",
      "Flows like water, and burns wherever it has got to.",
      INSULATES,
    ],
  },
  oil_hydraulic: {
    about: "Oil that passes on pressure: brakes, tank turrets, diggers, landing gear.",
    points: [
      "Catches fire unwillingly, and burns with a slower flame than any fuel.",
      "Leaks out of a pierced pipe, drop by drop or all at once.",
      INSULATES,
    ],
  },
  mercury: {
    about:
      "A liquid metal, more than thirteen times as dense as water: thermometers, barometers, mercury switches. Its vapour is poisonous, so it is going out of use.",
    points: [
      "Scatters into heavy drops when it is hit.",
      "Conducts electricity: a drop that rolls between two contacts joins them.",
      "Boils away at a moderate heat, which most metals survive.",
    ],
  },

  // Explosives and propellants
  tnt: {
    about:
      'The classic military explosive: shells, mines, demolition charges. Every large explosion is counted in "tons of TNT", the nuclear ones included.',
    points: [
      "Detonates, but waits for a detonator: a rifle bullet does not set it off.",
      "Great heat or another explosion beside it will do as well.",
      "The yardstick: every other explosive here is compared with it.",
    ],
  },
  comp_b: {
    about: "TNT and RDX, melted together: bombs, shells, shaped charges. The mix is poured in like wax, and sets hard.",
    points: ["Detonates with more power than TNT.", "Touchier, too: a very fast hit sets it off, and so does heat."],
  },
  c4: {
    about: "Plastic explosive, as soft as modelling clay: you press it against whatever is to be cut or blown open.",
    points: [
      "Detonates when a detonator tells it to; a rifle bullet leaves it cold.",
      "More powerful than TNT, and much less touchy.",
    ],
  },
  era_explosive: {
    about:
      "The filling of explosive reactive armour (ERA): bricks of steel and explosive, bolted to the outside of a tank. When it goes off, it throws the plates of its brick apart.",
    points: [
      "Detonates when a shaped-charge jet strikes it, not when small arms do.",
      "The flying plates cut through the jet: little of it reaches the armour behind.",
      "Helps less against a dart, which is harder to disturb than a jet.",
    ],
  },
  hesh_filler: {
    about:
      "The filling of HESH shells (high-explosive squash head), as soft as putty. It is made to spread out on armour, not to go through it.",
    points: [
      "Squashes flat on the plate, then detonates from the blow.",
      "Knocks scabs off the inside of the armour without making a hole.",
      "Far touchier than TNT: a rifle bullet is enough.",
    ],
  },
  propellant: {
    about: "The powder that drives bullets and shells: grains of nitrocellulose, packed behind the projectile.",
    points: [
      "Burns very fast (deflagrates) instead of detonating.",
      "Heat sets it off, and its hot gas drives the shell down the barrel.",
      "A pierced cartridge in the rack can burn a whole tank out.",
    ],
  },
  black_powder: {
    about: "Black powder, the oldest explosive of all: muskets, cannon, fireworks.",
    points: [
      "Burns with a great deal of smoke instead of detonating.",
      "A flame or a hot fragment lights it; a bullet alone does not.",
    ],
  },
  primer_poly: {
    about:
      "A nervous plastic that goes off from a light knock or a little heat. Use it where the impact alone would not set off the main charge.",
    points: [
      "The touchiest explosive in the library: throwing it is enough.",
      "Sets off whatever explosive it touches.",
      "Weak by itself: you get a pop, not a blast.",
    ],
  },
  rdx: {
    about: "Hexogen, a hard white powder: the base of most plastic explosives and of many shell fillings.",
    points: [
      "Detonates faster than TNT, and with more power.",
      "A little touchier as well: great heat or an extremely fast hit sets it off.",
    ],
  },
  petn: {
    about: "The white core of detonating cord: a fast explosive, much touchier than C-4.",
    points: [
      "Detonates along the cord at kilometres per second: all the charges on it go off almost together.",
      "A detonator, great heat or a very fast hit sets it off.",
    ],
  },
  anfo: {
    about: "The bulk explosive of mines and quarries: cheap pale grains, poured into the borehole by the lorryload.",
    points: [
      "Detonates more slowly than TNT, and with less power.",
      "Insensitive: no bullet sets it off, but a booster charge does.",
    ],
  },
  thermite: {
    about:
      'Rust and aluminium powder: it burns at thousands of degrees and welds railway tracks. Think "melt" rather than "bang".',
    points: [
      "Burns instead of exploding, and only great heat sets it off.",
      "Most of its heat leaves as hot gas, which blows out a thin plate sooner than it melts one.",
      "Takes its time: propellant and black powder burn much faster.",
    ],
  },

  // Nuclear
  u235: {
    about:
      "The fissile part of uranium, enriched for reactors and bombs. A neutron that splits one of its atoms sets more neutrons free, and those split more atoms.",
    points: [
      "Stable at any size, until hot neutrons reach it or a blow squeezes it hard.",
      "A triggered piece still has to reach the critical size that this card shows. Below that, the chain fizzles out.",
      "A quiet metal at rest: it crackles a thousand times less than plutonium.",
      CONDUCTS_NOT_MAGNETIC,
    ],
  },
  pu239: {
    about:
      "The fissile metal of most nuclear weapons, bred from uranium in reactors. Next to uranium it is the eager one: a smaller piece is enough.",
    points: [
      "Stable at any size, until hot neutrons or an impact faster than about 1.5 km/s set it off.",
      "Crackles all the time, like popcorn. Stray neutrons keep splitting an atom here and there.",
      "Softer than uranium, and easier to squeeze.",
    ],
  },
  beryllium: {
    about:
      "A light, brittle metal: satellites, telescope mirrors, and the half-shells of the demon core that the memes are about.",
    points: [
      "Reflects neutrons: inside a shell of it, a smaller core goes critical.",
      "Stiffer than steel, at a quarter of its density.",
      "Conducts heat and electricity well.",
    ],
  },
  neutron_initiator: {
    about:
      "A small capsule that serves as a neutron source. It makes sure that a core does not have to wait for its first neutron.",
    points: [
      "Gives off neutrons all the time, whether it is hit or not.",
      "Please put it in the middle of the core, not beside it. Its neutrons are cold ones: the chain starts once the core is squeezed.",
      "Soft, and harmless by itself.",
    ],
  },

  // Circuits
  wire_red: {
    about:
      "Insulated copper wire, as in any household cable. It carries the current from the source to the parts, and keeps it to itself on the way.",
    points: [
      "Joins red wire, solder terminals and electrical parts. Bare metal needs a solder terminal in between.",
      "Live along its whole length as soon as it touches a source.",
      "Heat or damage strips it: then it joins any bare metal it touches.",
      "Draw it without gaps. At low quality, a wire has to be at least two cells wide.",
    ],
  },
  wire_blue: {
    about: "Insulated wire for a second circuit. In everything else it is the twin of red wire.",
    points: [
      "Ignores red wire, even where they cross. That way, two circuits can share one channel without touching.",
      "Stripped by heat or damage, it joins any bare metal, stripped red wire included.",
    ],
  },
  terminal: {
    about: "A drop of solder: the joint of every circuit board.",
    points: [
      "Joins insulated wire to bare metal: a plate or a hull can then carry the current on.",
      "Put one wherever a wire ends and metal begins.",
    ],
  },
  pvc: {
    about: "A cheap, waterproof plastic: cables, drainpipes, window frames, old records.",
    points: [
      "Does not conduct electricity: put it between live parts that must not meet.",
      "A strong spark still gets through a thin layer.",
      "Softens in heat: then it no longer keeps anything apart.",
    ],
  },
  mica: {
    about: "A mineral that splits into thin, clear sheets: stove windows, old radios, the frame inside a toaster.",
    points: [
      "Does not conduct electricity, not even as a thin sheet.",
      "Keeps insulating when it is red-hot, and holds back a higher voltage than PVC.",
    ],
  },
  fuse_link: {
    about: "A thin link of tin that the current has to pass. It is the weakest spot of the circuit, on purpose.",
    points: [
      "Blows when too much current heats it up.",
      "A blown fuse opens the circuit for good: nobody changes it during a run.",
      "Put it right next to the battery: everything behind it is then protected.",
    ],
  },
  battery: {
    about: "A 12-volt source, charged and ready. The bigger you draw it, the more it delivers.",
    points: [
      "Whatever conducts and touches it is live.",
      "The current needs no way back here. A lamp on a single wire lights up.",
      "Pierced, it shorts, heats up, catches fire and burns.",
    ],
  },
  capacitor: {
    about:
      "Stores charge and gives it back in a fraction of a second: camera flashes, defibrillators. The bigger you draw it, the more it holds.",
    points: [
      "Starts every run fully charged.",
      "Gives everything to the first load that it meets. Put a switch in between.",
      "Just what an EBW detonator needs: no battery is that quick.",
    ],
  },
  hv_generator: {
    about:
      "Turns a little power into a very high voltage: spark plugs, stun guns, electric fences. The current stays tiny.",
    points: [
      "Throws sparks across a gap, from bare metal to bare metal.",
      "A spark lights petrol and any other fuel. Leave the gap where the fire is to start.",
      "Wire insulation stops a short spark: end the wire in a solder terminal.",
      "A load that draws much current pulls the voltage down: the sparks stop.",
    ],
  },
  piezo: {
    about:
      "A crystal that turns a blow into electricity: gas lighters, record players, the fuze in the nose of an RPG.",
    points: [
      "Gives a short pulse whenever it is crushed.",
      "Needs no battery. Wire it straight to the detonator.",
      "Fires several detonators at once.",
    ],
  },
  pressure_switch: {
    about:
      "Closes a circuit when something presses on it: car seats, burglar alarms. It is also the fuze of the classic land mine.",
    points: [
      "Closes when it is squeezed, and stays closed.",
      "Put it where the weight will land: in the ground, under a track, in the nose of a shell.",
      "Belongs between the battery and the load: it has no power of its own.",
    ],
  },
  tripwire: {
    about: "A thin wire across the path: whoever walks into it closes the circuit.",
    points: ["Closes by breaking, and stays closed.", NEEDS_POWER],
  },
  contact_switch: {
    about: "Closes when something touches it: the simplest trigger there is.",
    points: ["One touch is enough: it stays closed for the rest of the run.", NEEDS_POWER],
  },
  thermal_switch: {
    about: "A switch that reacts to heat: kettles, fire alarms, cooling fans.",
    points: ["Closes when it gets hot, and stays closed even when it has cooled down.", NEEDS_POWER],
  },
  inertia_switch: {
    about: "Closes when a jolt goes through it: the sensor behind every airbag.",
    points: ["A hit or a sudden stop trips it; a slow push does not.", NEEDS_POWER],
  },
  proximity_sensor: {
    about:
      "Closes when something comes within a few centimetres: taps, car bumpers, hand dryers. Nothing has to touch it.",
    points: [
      "Opens again when the visitor has gone.",
      "Ignores the body that it is built into.",
      "Goes between the battery and whatever it is to switch on.",
    ],
  },
  magnetic_sensor: {
    about: "Closes when steel or cast iron comes near. Aluminium, copper and stainless steel pass unnoticed.",
    points: [
      "A live electromagnet trips it too, and from further away.",
      "Buried in the ground, it waits for a tank.",
      NEEDS_POWER,
    ],
  },
  photocell: {
    about: "Closes when light falls on it: street lamps, lift doors, burglar alarms.",
    points: ["Sees lamps, fires and glowing metal: together with a lamp, it makes an optical link.", NEEDS_POWER],
  },
  neutron_detector: {
    about: "A counter for neutrons: reactors, weapon stores, border crossings.",
    points: [
      "Closes when many neutrons pass at once, not at the first few.",
      "Absorbs no neutrons: it does not disturb the chain that it watches.",
      NEEDS_POWER,
    ],
  },
  delay_line: {
    about: "A slow stretch of circuit: the signal takes its time to cross it. Use it to make things happen in order.",
    points: [
      "The longer you draw it, the later the signal arrives.",
      "Put it between the switch and the load. It starts where it touches something live.",
      "Several lines can start from one switch, each with a length of its own.",
    ],
  },
  radio_rx: {
    about:
      "Closes when a radio transmitter has power, or when you press the ⚡ button (or T). Use it to set things off from a distance.",
    points: [
      "All receivers in the scene close together.",
      "Opens again when the signal ends.",
      "Only closes the circuit: the power has to come from a battery.",
    ],
  },
  radio_tx: {
    about: "The other half of the radio receiver: it sends for as long as it has power.",
    points: [
      "Closes every radio receiver in the scene while it is powered.",
      "Needs no wire to the receivers, however far away they are.",
      "Put it behind a switch: otherwise it sends from the first moment.",
    ],
  },
  detonator: {
    about:
      "A little cup of touchy explosive on the end of a wire. It turns a weak current into the bang that sets off the real charge.",
    points: [
      "Detonates from a small current: any battery will do.",
      "Has to touch the charge: draw it right against it, or inside.",
      "Heat or a hard blow fires it too, with or without a battery.",
    ],
  },
  ebw_detonator: {
    about:
      "A detonator with an exploding bridgewire: the current comes so suddenly that the wire turns to vapour. A weak current only warms it, which makes it safe to handle.",
    points: [
      "Detonates when a huge current arrives all at once.",
      "Feed it from a capacitor. A battery never fires it.",
      "Fires at the same instant as its neighbours: nuclear devices depend on that.",
    ],
  },
  igniter: {
    about: "An electric match: fireworks, rocket motors, oil burners. A little current makes it catch fire.",
    points: [
      "Burns hot enough to light any fuel it touches.",
      "Draw it against the tank, or inside it.",
      "Made for fuel: to set off an explosive, take a detonator.",
    ],
  },
  heater: {
    about: "A resistance wire: toasters, hair dryers and electric fires glow with it.",
    points: [
      "Red-hot after some seconds on a battery.",
      "Lights fuel and closes a thermostat, but melts if you overdo it.",
    ],
  },
  lamp: {
    about: "A bulb: it turns current into light, and some of it into heat.",
    points: [
      "Shines with the current: a small battery makes a dim lamp.",
      "A photocell nearby sees it, until a hit breaks it and it stays dark.",
    ],
  },
  electromagnet: {
    about:
      "A coil of copper wire that is a magnet while current runs through it: scrapyard cranes, door locks, loudspeakers. Switched off, it lets go.",
    points: [
      "Pulls steel and cast iron while the current flows.",
      "Aluminium, copper and stainless steel do not react to it. Use them for what has to stay put.",
      "Is pulled back just as hard: fix it to something heavy.",
    ],
  },
  ground: {
    about: "A copper stake in the earth: the shortest way out for any current.",
    points: ["Short-circuits whatever touches it.", "Saves a circuit or kills it, depending on where you put it."],
  },

  // Fuzes, and the charge that waits for them
  impact_initiator: {
    about:
      "The trigger for two pieces of fissile metal that are driven together. It keeps its neutrons to itself until they meet.",
    points: [
      "Silent until something crushes it: carry it about as you like.",
      "Then it gives off one short burst of hot neutrons. That is what starts the chain.",
      "Put it where the pieces will meet.",
    ],
  },
  fuze_inertia: {
    about: "A firing pin held back by a spring: when the shell stops, the pin flies on into its primer.",
    points: [
      "Waits for a hard jolt: the impact makes it go off.",
      "A slow push does not set it off, however strong it is.",
      "Let it touch the charge that it is to set off. For a later bang, put a delay pellet between them.",
    ],
  },
  delay_pellet: {
    about:
      "A short length of slow powder between the fuze and the charge, which gives a shell the time to get through the wall and into the room before it bursts.",
    points: [
      "Burns from end to end once the fuze has lit it, and does not detonate.",
      "Its length is the delay: the longer you draw it, the deeper the shell gets.",
      "Let one end touch the fuze and the other the charge. It carries no current: circuits have the delay line for that.",
    ],
  },
  fuze_heavy: {
    about:
      "An inertia fuze for shells of several tonnes, such as those of the Gustav gun. So heavy a shell slows down gently, even in concrete.",
    points: [
      "Very touchy: it goes off at a quarter of the jolt that the ordinary inertia fuze needs.",
      "In a small shell it goes off at the first thin sheet.",
      "Let it touch the charge, then leave it alone. A drop of a metre or two sets it off.",
    ],
  },
  explosive_d: {
    about:
      "Ammonium picrate, also called Dunnite: the filling of armour-piercing naval shells. Its talent is not to go off too early.",
    points: [
      "Survives a blow on armour that would set off touchier fillings.",
      "Detonates from a fuze, or when it stays very hot for a while.",
      "A little weaker than TNT.",
    ],
  },
  manual_switch: {
    about: "A switch for your own finger. It does not listen to a radio transmitter: that takes a radio receiver.",
    points: [
      "Closes when you press the lightning button (or T).",
      "Stays closed for the rest of the run.",
      "Wire it between the battery and the load.",
    ],
  },

  // Matter and machines that do not exist, what they leave behind, and a few extreme real materials
  bh_generator: {
    about: "A machine that does not exist, and just as well. With power, it collapses into a black hole.",
    points: [
      "Wire it to a battery through a switch or a delay line. Straight on the battery, it starts at once.",
      "The bigger the drawing, the bigger the event horizon.",
      "Pulls at the whole scene and swallows what comes close. On its way in, the debris lights up the accretion disk.",
      "Two of them circle each other and merge with a shock.",
    ],
  },
  neutronium: {
    about:
      "The matter of neutron stars, which gravity has squeezed until only neutrons are left, so tightly packed that a spoonful would weigh as much as a mountain.",
    points: [
      "Destroys whatever it strikes, armour included.",
      "Draws loose debris in by its own gravity.",
      "Loses almost no speed on the way through: armour might as well be fog.",
      "Tears a force field open.",
    ],
  },
  degenerate_matter: {
    about: "The matter of white dwarfs, a weaker cousin of neutronium: the Sun, packed into the size of the Earth.",
    points: [
      "Destroys what it strikes, but every piece costs it momentum: it slows down.",
      "Its gravity draws debris in more weakly than that of neutronium.",
      "At low speed it only touches: you could lay it on a table.",
    ],
  },
  laser_generator: {
    about:
      "A laser far stronger than any real one of its size. It cuts a straight channel through whatever stands in its way.",
    points: [
      "Connect it to a battery for a red beam, or to a high-voltage generator for a blue and far stronger one.",
      "The beam comes out of the side opposite the wire. The editor shows the aim with a dotted line.",
      "Glass lets the beam through; a force field stops it.",
    ],
  },
  plasma_generator: {
    about: "Fires a ball of gas so hot that its atoms have come apart. Lightning is made of the same stuff.",
    points: [
      "Give it power: it fires out of the side opposite the wire.",
      "The pulse pushes, scorches and melts what it meets.",
      "One pulse per run: then it is spent.",
    ],
  },
  gamma_generator: {
    about:
      "A lamp for gamma rays, the hardest radiation there is. They pass through most things, and harm them on the way.",
    points: [
      "While it has power, a cone of rays leaves the side opposite the wire.",
      "Heats what lies in the cone and breaks it up piece by piece. Explosives in it go off.",
      "A few centimetres of lead cast a shadow: stand there.",
      "Wakes fissile metal: the rays knock hot neutrons out of it.",
    ],
  },
  antimatter: {
    about:
      "Matter with all its charges reversed. Real laboratories make a few atoms at a time, and keep them well away from everything.",
    points: [
      "The first touch sets off the whole piece.",
      "Annihilates with whatever touches it. Only the elemental stabilizer is spared, so only that can hold it.",
      "The blast erases what is near, flings the rest away and sets off explosives.",
      "Easy to spot: it glows pink while it waits.",
      "Draw an elemental stabilizer all round it. Leave no gap, not even towards the ground.",
    ],
  },
  elemental_stabilizer: {
    about:
      "A made-up material: the only safe container for antimatter and strange matter. It holds hyper-acid as well.",
    points: [
      "Draw it as a closed jar round what must not touch anything.",
      "Antimatter, strange matter and hyper-acid leave it alone.",
      "Brittle: a bullet cracks it, and then everything is out.",
    ],
  },
  hyper_acid: {
    about: "A made-up acid that eats almost anything. Nothing holds it but the elemental stabilizer.",
    points: [
      "Eats what it touches, then runs on to the next thing.",
      "Metal rusts and cracks under it. Flesh dies, and the drops dig tunnels through it.",
      "Each drop is spent after a few times its own volume.",
      "What stays behind: corroded metal and necrotic tissue.",
    ],
  },
  corroded_metal: {
    about: "What hyper-acid leaves of metal. It looks like something from the bottom of the sea.",
    points: ["Brittle: it crumbles at a touch.", "Carries next to nothing: a corroded beam comes down by itself."],
  },
  necrotic_tissue: {
    about: "Dead flesh: what hyper-acid leaves of living tissue.",
    points: ["Very weak: it tears under its own weight.", "Its dark colour shows how far the acid has got."],
  },
  field_generator: {
    about: "A made-up machine that wraps itself in a force field. Whatever is inside when the field rises is safe.",
    points: [
      "Connect it to a battery: the field stands for as long as the power lasts.",
      "Stops what comes from outside: projectiles, beams, blasts.",
      "A hit only dents it. The dent smooths itself out again.",
      "Neutronium, a black hole or a warp shell tears it for good.",
    ],
  },
  fusion_core: {
    about: "A piece of the Sun in a box, waiting to be lit. Once it is, its atoms fuse and the box is gone.",
    points: [
      "Easy to light: power from a battery is enough.",
      "The fireball of a nuclear device or an antimatter blast lights it too.",
      "Its own fireball is larger and hotter than that of antimatter.",
    ],
  },
  vacuum_generator: {
    about:
      "A made-up machine with a real idea behind it: empty space may be a false vacuum that could decay one day. This one does not leave it to chance.",
    points: [
      "Needs only a battery: it starts as soon as it has power.",
      "Opens a bubble that erases whatever it reaches. It grows until it has swallowed the scene.",
      "Nothing stops it, not even a black hole.",
      "Its edge shimmers in all colours, and the picture round it breaks up like a bad video.",
    ],
  },
  warp_generator: {
    about:
      "A made-up engine after a real idea of physics: a warp bubble squeezes the space ahead and stretches the space behind. The body inside just rides along.",
    points: [
      "Needs a battery on board: draw both into the same body.",
      "Speeds up the whole body that it is drawn in, the way it is already going.",
      "The bubble collapses for good when an impact slows the body down.",
      "The scene looks blue ahead of it and red behind: that is the Doppler shift.",
    ],
  },
  strange_matter: {
    about:
      "Hypothetical matter of loose quarks, which may exist inside neutron stars. Only an elemental stabilizer keeps it in.",
    points: [
      "Turns what it touches into more of itself.",
      "Spreads from one touch: once a body has caught it, the whole body follows.",
      "Creeps forward in veins, with sparks along the edge.",
      "Spares circuits and other exotic matter.",
    ],
  },
  gold: {
    about: "A yellow metal that never rusts: rings, coins, bank vaults. It is much heavier than lead.",
    points: [
      "Soft: it dents and stretches instead of cracking.",
      "Very heavy: it slows a bullet by sheer weight.",
      "Among the best conductors of electricity.",
      "A bar of it stops more than its thickness suggests.",
    ],
  },
  diamond: {
    about: "Carbon under great pressure: rings, glass cutters, drill heads. No real material is harder.",
    points: [
      "Harder than any projectile: even hard cores break up on it.",
      "Brittle all the same: a hard hit shatters it, in the game just as in real life.",
      "Catches fire when it gets hot enough, and burns like very expensive coal.",
      "Does not conduct electricity, though it spreads heat better than any metal.",
    ],
  },
  napalm: {
    about:
      "Petrol thickened to a jelly: fire bombs, flamethrowers. An international treaty bans its use against civilians.",
    points: [
      "Sticky: it clings to what it touches and runs down slowly.",
      "Catches fire easily, and takes the flame along wherever it sticks.",
      "Burns far longer than petrol.",
      "Water does not help: it goes on burning.",
    ],
  },
  varnium: {
    about:
      "Not a real material: a heavy, absurdly strong metal made up for this library. Use it when something has to hold.",
    points: [
      "Stops almost anything that it is hit with.",
      "Bends a long way before it tears.",
      "Ordinary fire does not soften or melt it.",
      "Conducts electricity, like any honest metal.",
    ],
  },
  kinetium: {
    about:
      "A made-up metal that soaks up blows. A moment after the last one, it gives the energy back in a single pulse.",
    points: [
      "The pulse throws back everything round it, not only the attacker.",
      "Ordinary fire does not soften it.",
      "Shows its charge: the more it has soaked up, the faster its violet veins beat.",
      "Needs a hard enough blow: a weak one leaks away without a pulse.",
    ],
  },
  aegis_metal: {
    about: "A made-up metal, as light as titanium and far stronger. Draw a shield of it, or a whole hull.",
    points: [
      "Stops more than any real armour of the same thickness.",
      "A shield of it weighs about half as much as one of steel.",
      "Swallows the shock of a hit, and stays hard in an ordinary fire.",
    ],
  },
  bedrock: {
    about: "The real rock under all soil, made unbreakable here. Your own ideas can safely stand on it.",
    points: [
      "Nothing breaks, dents, moves, melts or burns it.",
      "Not even neutronium or antimatter leaves a mark.",
      "Use it for floors, frames and whatever else must stay where it is.",
    ],
  },
} satisfies Readonly<Record<string, MaterialInfo>>;

/** Every material has its article. */
export type MaterialId = keyof typeof MATERIAL_INFO_EN;
