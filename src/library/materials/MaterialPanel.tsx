// Everything that can be changed about one material, with what the changes may lead to.
import { Fragment, type ReactNode } from "react";
import { useTranslate } from "../../i18n/hooks";
import { MATERIALS } from "../../sim/state/materials/materials";
import { type TunableGroup, tunablesFor } from "../../sim/state/tuning/tunables";
import { type MaterialOverrides, tuningRaisesSensitivity, tuningSlowdown } from "../../sim/state/tuning/tuning";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { WordIcon } from "../../ui/controls/icons";
import { MaterialHeading } from "./MaterialHeading";
import styles from "./MaterialPanel.module.css";
import { TunableSlider } from "./TunableSlider";
import { BURST, FLAME, SHIELD, STOPWATCH } from "./tuningSymbols";

/**
 * The record type asks for an icon for every group, so a new group does not compile until it has
 * one here.
 */
const TUNABLE_GROUP_ICONS: Readonly<Record<TunableGroup, ReactNode>> = {
  structure: <WordIcon shape={SHIELD} />,
  fracture: "✸",
  contact: "⇄",
  heat: "♨",
  fire: <WordIcon shape={FLAME} />,
  explosive: <WordIcon shape={BURST} />,
  nuclear: "☢",
  electric: "⚡",
};

/** From here on a slowdown is worth a note, and from here on a warning. */
const NOTED_SLOWDOWN = 1.1;
/**
 * Both limits are compared with the unrounded factor, while the text shows one decimal: 1.96 reads
 * as 2.0 and is still only a note.
 */
const GRAVE_SLOWDOWN = 2;

/**
 * The panel keeps nothing itself: each move of a slider goes out through the callbacks and comes
 * back as new overrides.
 */
interface MaterialPanelProps {
  /** Position in the material table. */
  readonly index: number;
  /** Undefined while the material is as the factory made it. */
  readonly overrides: MaterialOverrides | undefined;
  /**
   * The material is not named, so the parent has to apply the change to the one at this index.
   */
  readonly onChange: (key: string, value?: number) => void;
  readonly onReset: () => void;
}

/**
 * Whether the material counts as edited depends on the overrides being there at all. An empty
 * object would still show the mark and enable the reset, so once the last change is taken back
 * they have to come as undefined.
 */
export function MaterialPanel({ index, overrides, onChange, onReset }: MaterialPanelProps) {
  const t = useTranslate();
  // The index has to lie within the table, as the next line takes the record apart without a
  // check.
  const material = MATERIALS[index];
  const { id } = material;
  // The order of the ranges is the order on screen, and the headings below depend on it.
  const ranges = tunablesFor(id);
  const slowdown = tuningSlowdown(id, overrides);
  return (
    <>
      <div className={styles.header}>
        <MaterialHeading material={material} index={index} edited={overrides && t("tune.edited")} />
        <button type="button" className={controls.button} disabled={!overrides} onClick={onReset}>
          ↺ {t("tune.resetMaterial")}
        </button>
      </div>
      {ranges.some(({ tunable }) => tunable.slows) && (
        <p className={classNames(controls.note, styles.note)}>
          <WordIcon shape={STOPWATCH} /> {t("tune.slowHint")}
        </p>
      )}
      {tuningRaisesSensitivity(id, overrides) && (
        <p className={classNames(controls.note, controls.danger, styles.note)}>
          <WordIcon shape={FLAME} /> {t("tune.ignites")}
        </p>
      )}
      {slowdown >= NOTED_SLOWDOWN && (
        <p
          className={classNames(
            controls.note,
            styles.note,
            slowdown >= GRAVE_SLOWDOWN ? controls.danger : styles.edited,
          )}
        >
          <WordIcon shape={STOPWATCH} /> {t("tune.slower", { n: slowdown.toFixed(1) })}
        </p>
      )}
      <div className={styles.properties}>
        {ranges.map((range, place) => {
          // A heading is drawn where the group differs from that of the range before. The first
          // range has none before it and so always gets one. Structure, structure, heat gives two
          // headings; a group that came back later would get a second heading, so the ranges of a
          // group have to stand together.
          const { key, group } = range.tunable;
          return (
            <Fragment key={key}>
              {group !== ranges[place - 1]?.tunable.group && (
                <h3 className={controls.heading}>
                  <span aria-hidden>{TUNABLE_GROUP_ICONS[group]}</span> {t(`tune.group.${group}`)}
                </h3>
              )}
              <TunableSlider materialId={id} range={range} overrides={overrides ?? {}} onChange={onChange} />
            </Fragment>
          );
        })}
      </div>
    </>
  );
}
