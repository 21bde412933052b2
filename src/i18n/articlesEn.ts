// The English article of each material, by its id.
import type { MaterialInfo } from "./tables";

export const MATERIAL_INFO_EN: Readonly<Record<string, MaterialInfo>> = {};
