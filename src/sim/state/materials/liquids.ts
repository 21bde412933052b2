// The liquids of the catalogue's own category.
import { celsiusToKelvin, defineLiquid, type Material } from "../material";

/**
 * Builds the records of the liquids. Each one is layered: `defineLiquid` starts from the steel
 * base, puts the liquid defaults over it, and the fields given here win over both. Mercury thus
 * replaces the default stiffness of 2e9 Pa with 2.5e10, while water keeps it and gets a sound
 * speed of √(2e9 / 1000) ≈ 1414 m/s. Ignition temperatures are written in °C and converted, but
 * boiling points are already in kelvin.
 */
export const LIQUIDS: readonly Material[] = [
  defineLiquid({
    id: "blood",
    name: "Blood",
    alpha: 0.9,
  }),
  defineLiquid({
    id: "water",
    name: "Water",
    density: 1000,
    specificHeat: 4186,
    thermalConductivity: 0.6,
    boilingPoint: 373,
    color: [40, 110, 200],
    alpha: 0.6,
  }),
  defineLiquid({
    id: "diesel",
    name: "Diesel",
    flammable: {
      ignitionTemp: celsiusToKelvin(210),
      burnDuration: 0.07,
      heatOfCombustion: 4.5e7,
      spreadFactor: 0.5,
      flameSpeed: 3,
    },
  }),
  defineLiquid({
    id: "gasoline",
    name: "Petrol",
    flammable: {
      ignitionTemp: celsiusToKelvin(280),
      burnDuration: 0.04,
      heatOfCombustion: 4.6e7,
      spreadFactor: 0.95,
      flameSpeed: 6,
    },
  }),
  defineLiquid({
    id: "oil_hydraulic",
    name: "Hydraulic oil",
    alpha: 0.75,
    flammable: {
      ignitionTemp: celsiusToKelvin(300),
      burnDuration: 0.1,
      heatOfCombustion: 4.2e7,
      spreadFactor: 0.3,
      flameSpeed: 1.5,
    },
  }),
  defineLiquid({
    id: "mercury",
    name: "Mercury",
    density: 13534,
    youngModulus: 2.5e10,
    specificHeat: 140,
    thermalConductivity: 8.3,
    boilingPoint: 630,
    vaporizationHeat: 2.95e5,
    color: [189, 169, 197],
    alpha: 0.85,
  }),
];
