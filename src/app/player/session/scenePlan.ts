// What a composition will be like once it is built, as the controls tell it beforehand.
import { composeScene } from "../../../content/composer";
import { capQuality } from "../../../content/quality";
import { sceneParticleEstimate } from "../../../content/sceneSize";
import type { Composition } from "../../../scene/sceneTypes";
import { capForSafeStart, safeQuality } from "../../../ui/device/startMarker";
import { dropUnknownItems } from "../stage/compositionEdits";

/** The composition as the quality limit lets it be built. */
export function builtComposition(composition: Composition, maxQuality: number): Composition {
  return capForSafeStart(capQuality(composition, safeQuality(maxQuality)));
}

export interface ScenePlan {
  readonly particles: number;
  /** Of the lattice, m. */
  readonly spacing: number;
  /** What the composer has to say, in the user's language. */
  readonly warnings: readonly string[];
  /** The composition goes by a higher quality level than the limit allows. */
  readonly qualityCapped: boolean;
}

/** The composition may be one from before a design on it was deleted. */
export function planScene(composition: Composition, maxQuality: number): ScenePlan {
  const built = builtComposition(dropUnknownItems(composition), maxQuality);
  const { scene, h, warnings } = composeScene(built);
  const byHand = composition.budget !== undefined || composition.resolution !== undefined;
  return {
    particles: sceneParticleEstimate(scene),
    spacing: h,
    warnings,
    qualityCapped: !byHand && built.quality !== composition.quality,
  };
}
