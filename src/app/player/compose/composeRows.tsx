// The rows of the compose panel: one for each placed target or shot, with everything about it that can be set.
import { memo, type ReactNode, type Ref } from "react";
import { canSpin, radPerSecToRpm, rpmToRadPerSec } from "../../../content/composer";
import type { ProjectileDef } from "../../../content/projectiles/model";
import { getProjectile } from "../../../content/projectiles/registry";
import { projectileShapes } from "../../../content/projectiles/shapes";
import { type TargetDef, targetMaterials, targetShapes, targetWidth } from "../../../content/targets/model";
import { getTarget } from "../../../content/targets/registry";
import { materialNameById, projectileName, targetName } from "../../../i18n/contentTexts";
import { useTranslate } from "../../../i18n/hooks";
import type { TextKey } from "../../../i18n/translate";
import { massText } from "../../../library/catalogue/cardFacts";
import { vehicleOriginYear } from "../../../library/catalogue/catalogueItems";
import { LazyThumbnail } from "../../../library/catalogue/LazyThumbnail";
import { isCoarsePointer } from "../../../platformProbes";
import { degToRad } from "../../../scene/geometry";
import type { ShotPlacement, TargetPlacement } from "../../../scene/sceneTypes";
import { MATERIALS } from "../../../sim/state/materials/materials";
import { classNames } from "../../../ui/controls/classNames";
import controls from "../../../ui/controls/controls.module.css";
import { BinIcon } from "../../../ui/controls/icons";
import { NumberField } from "../../../ui/controls/NumberField";
import { SymbolButton } from "../../../ui/controls/SymbolButton";
import { useAppStore } from "../../../ui/state/store";
import { speedUnitLabel, toDisplaySpeed, useImperial } from "../../../ui/units";
import { enteredSpeed, MAX_SHOT_SPEED } from "../session/stageActions";
import type { ItemKind } from "../stage/compositionEdits";
import styles from "./composeRows.module.css";
import { formatComposeLength, roundSpin, SPIN_STEPS, sliderToSpin, snapAngle, spinToSlider } from "./composeValues";

interface SpeedPreset {
  readonly key: TextKey;
  /** m/s */
  readonly speed: number;
}

/**
 * Offered below the speed slider, together with the projectile's own speed, and passed on in m/s
 * whatever unit is displayed.
 */
const COMPOSE_SPEED_PRESETS: readonly SpeedPreset[] = [
  { key: "compose.speed.pistol", speed: 360 },
  { key: "compose.speed.rifle", speed: 850 },
  { key: "compose.speed.cannon", speed: 1600 },
  { key: "compose.speed.hyper", speed: 3000 },
];

/**
 * What ticking the spin box sets, about 314 rad/s.
 */
const DEFAULT_SPIN_RPM = 3000;
/**
 * Limit of the typed number in either direction. The slider ends at 20,000 rpm, so a faster spin
 * can only be typed and leaves the slider at its end.
 */
const MAX_SPIN_RPM = 100_000;

/** What every row reports. */
interface RowEvents {
  readonly onSelect: () => void;
  readonly onSwap: () => void;
  readonly onRemove: () => void;
}

interface ItemRowProps extends RowEvents {
  readonly kind: ItemKind;
  /**
   * Id of the definition, not of the placement: two rows may share it, and the editor is opened
   * with it.
   */
  readonly id: string;
  readonly selected: boolean;
  /**
   * Set for the selected row only, so that the panel can scroll to it.
   */
  readonly ref?: Ref<HTMLLIElement>;
  /** What it is, on the button that swaps it for something else. */
  readonly face: ReactNode;
  readonly children: ReactNode;
}

/**
 * Pointer and focus events bubble up from the controls inside, so using any of them selects the
 * row first. A press on the bin thus selects the row before the click removes it. The store is
 * read at the moment of the click, which spares the row a subscription.
 */
function ItemRow({ kind, id, selected, ref, face, onSelect, onSwap, onRemove, children }: ItemRowProps) {
  const t = useTranslate();
  const isShot = kind === "shot";
  return (
    <li
      ref={ref}
      className={classNames(styles.item, selected && styles.selected)}
      aria-current={selected}
      onPointerDown={onSelect}
      // Keys that lock, copy or remove act on what is selected.
      onFocus={onSelect}
    >
      <div className={styles.head}>
        <button
          type="button"
          className={classNames(controls.button, styles.swap)}
          title={t("compose.swap")}
          onClick={onSwap}
        >
          {face}
          <span aria-hidden>▾</span>
        </button>
        <SymbolButton
          symbol="✎"
          title={t("compose.openEditor")}
          onClick={() => useAppStore.getState().editItem(isShot ? "projectile" : "target", id)}
        />
        <SymbolButton
          symbol={<BinIcon />}
          title={t(isShot ? "compose.removeShot" : "compose.removeTarget")}
          onClick={onRemove}
        />
      </div>
      {children}
    </li>
  );
}

interface FaceProps {
  readonly thumb: ReactNode;
  readonly name: string;
  readonly detail: string;
}

function Face({ thumb, name, detail }: FaceProps) {
  return (
    <>
      {thumb}
      <span className={styles.text}>
        {name}
        <small>{detail}</small>
      </span>
    </>
  );
}

/**
 * Compares def by identity. The shapes function is a new one at each render, so without memo
 * LazyThumbnail would get changed props every time its parent renders.
 */
const TargetThumb = memo(function TargetThumb({ def }: { readonly def: TargetDef }) {
  return <LazyThumbnail item={def} shapes={() => targetShapes(def)} className={styles.thumb} />;
});

const ProjectileThumb = memo(function ProjectileThumb({ def }: { readonly def: ProjectileDef }) {
  return <LazyThumbnail item={def} shapes={() => projectileShapes(def)} className={styles.thumb} />;
});

// Drawn again for another definition only, not whenever the item is dragged: large drawings take their time.
const TargetFace = memo(function TargetFace({ def }: { readonly def: TargetDef }) {
  // Called for the new render, not for its result: targetName is given no language, and memo holds
  // back renders that come from the parent.
  useTranslate();
  // Likewise for the units, which formatComposeLength is not told about.
  useImperial();
  // The width stands in only where there is no origin and year to show.
  const detail = vehicleOriginYear(def) ?? formatComposeLength(targetWidth(def));
  return <Face thumb={<TargetThumb def={def} />} name={targetName(def)} detail={detail} />;
});

const ProjectileFace = memo(function ProjectileFace({ def }: { readonly def: ProjectileDef }) {
  const t = useTranslate();
  // The size and mass texts depend on the units, yet no prop changes with them.
  useImperial();
  const { roundClass, family, gun, params } = def;
  // A drawn projectile has no calibre to name. For the others the gun's goes before the
  // projectile's own.
  const size = family === "pixels" ? t("compose.drawn") : formatComposeLength(gun ?? params.caliber);
  // A missing class adds no entry rather than an empty one, so the text never starts with a
  // separator.
  const detail = [...(roundClass ? [roundClass] : []), size, massText(def)].join(" · ");
  return <Face thumb={<ProjectileThumb def={def} />} name={projectileName(def)} detail={detail} />;
});

const TargetMaterials = memo(function TargetMaterials({ def }: { readonly def: TargetDef }) {
  // Renders the names again when the language changes, as in TargetFace.
  useTranslate();
  // Joined into one text, which is also the tooltip, so that a long list can be read in full
  // there.
  const names = targetMaterials(def)
    .map((id) => materialNameById(id, MATERIALS))
    .join(" + ");
  return (
    <p className={styles.materials} title={names}>
      {names}
    </p>
  );
});

interface LineProps {
  readonly label: string;
  readonly hint?: string;
  readonly className?: string;
  readonly children: ReactNode;
}

/**
 * Not a label element, because a line may hold several inputs; each input therefore carries a
 * label of its own.
 */
function Line({ label, hint, className, children }: LineProps) {
  return (
    <div className={classNames(styles.line, className)} title={hint}>
      <span className={styles.label}>{label}</span>
      {children}
    </div>
  );
}

interface PositionProps {
  /** m */
  readonly x: number;
  readonly y: number;
  /**
   * Reports just the axis that was edited, so the other one keeps its exact value.
   */
  readonly onChange: (position: { readonly x?: number; readonly y?: number }) => void;
}

function Position({ x, y, onChange }: PositionProps) {
  const t = useTranslate();
  const label = t("compose.position");
  const unit = t("unit.mm");
  // Shown in whole millimetres and reported in metres: 0.0124 appears as 12, and typing 15 reports
  // 0.015. The rounding touches the display only, so a position dragged to a fraction of a
  // millimetre keeps it until its field is edited.
  const field = (axis: "x" | "y", metres: number) => (
    <span className={styles.axis}>
      <span aria-hidden>{axis}</span>
      <NumberField
        label={`${label} ${axis} (${unit})`}
        value={Math.round(metres * 1000)}
        step={10}
        onChange={(millimetres) => onChange({ [axis]: millimetres / 1000 })}
      />
    </span>
  );
  return (
    <Line label={label}>
      {field("x", x)}
      {field("y", y)}
      {unit}
    </Line>
  );
}

interface AngleProps {
  readonly label: string;
  readonly hint?: string;
  readonly radians: number;
  /** The slider reaches as far to either side, degrees. */
  readonly reach: number;
  readonly onChange: (radians: number) => void;
}

/**
 * The slider works in whole degrees while the placement holds radians. On a coarse pointer the
 * angle passes through snapAngle, which turns 2 degrees into 0, since a finger can hardly hit zero
 * exactly; with a mouse 2 stays 2.
 */
function Angle({ label, hint, radians, reach, onChange }: AngleProps) {
  // Only for display: 0.7854 rad shows as 45, and the stored angle stays unrounded until the
  // slider moves.
  const degrees = Math.round((radians * 180) / Math.PI);
  return (
    <Line label={label} hint={hint}>
      <input
        type="range"
        aria-label={label}
        min={-reach}
        max={reach}
        step={1}
        value={degrees}
        onChange={({ target }) => onChange(degToRad(snapAngle(target.valueAsNumber, isCoarsePointer())))}
      />
      <output className={controls.numeric}>{degrees}°</output>
    </Line>
  );
}

interface RowProps<Placement> extends RowEvents {
  readonly placement: Placement;
  readonly selected: boolean;
  readonly ref?: Ref<HTMLLIElement>;
  /**
   * Takes only the fields that change, which is why Position can be given this function directly.
   */
  readonly onChange: (changes: Partial<Placement>) => void;
}

/**
 * The remaining props, which are the selection, the ref and the row events, go on to ItemRow
 * untouched.
 */
export function TargetRow({ placement, onChange, ...row }: RowProps<TargetPlacement>) {
  const t = useTranslate();
  const { targetId, x, y, rotation } = placement;
  // Looked up at each render. The memoised parts below skip their work only while the same object
  // comes back for the same id.
  const def = getTarget(targetId);
  return (
    <ItemRow kind="target" id={targetId} face={<TargetFace def={def} />} {...row}>
      <TargetMaterials def={def} />
      <Position x={x} y={y} onChange={onChange} />
      <Angle
        label={t("compose.obliquity")}
        radians={rotation}
        reach={90}
        onChange={(turned) => onChange({ rotation: turned })}
      />
    </ItemRow>
  );
}

/**
 * Built like TargetRow, with speed, yaw and spin added. The direction reaches 180 degrees to
 * either side, a full circle, while yaw stops at 90.
 */
export function ShotRow({ placement, onChange, ...row }: RowProps<ShotPlacement>) {
  const t = useTranslate();
  // A missing yaw is the same as 0, but a missing spin has a meaning of its own, switched off, and
  // so gets no default.
  const { projectileId, x, y, speed, angle, yaw = 0, spin } = placement;
  const def = getProjectile(projectileId);
  return (
    <ItemRow kind="shot" id={projectileId} face={<ProjectileFace def={def} />} {...row}>
      <Speed speed={speed} typical={def.defaultSpeed} onChange={(changed) => onChange({ speed: changed })} />
      <Position x={x} y={y} onChange={onChange} />
      <Angle
        label={t("compose.direction")}
        radians={angle}
        reach={180}
        onChange={(turned) => onChange({ angle: turned })}
      />
      <Angle
        label={t("compose.yaw")}
        hint={t("compose.yawHint")}
        radians={yaw}
        reach={90}
        onChange={(turned) => onChange({ yaw: turned })}
      />
      <Spin spin={spin} possible={canSpin(def)} onChange={(changed) => onChange({ spin: changed })} />
    </ItemRow>
  );
}

interface SpeedProps {
  /** m/s */
  readonly speed: number;
  /** Of the projectile. */
  readonly typical: number;
  readonly onChange: (speed: number) => void;
}

/**
 * The slider and the presets report m/s as they are. The number field shows the user's unit, so
 * its value has to go through enteredSpeed first. A speed above 5000 leaves the slider at its end,
 * and the speed stays as it is until the slider is moved.
 */
function Speed({ speed, typical, onChange }: SpeedProps) {
  const t = useTranslate();
  const imperial = useImperial();
  const label = t("compose.speed");
  const unit = speedUnitLabel(imperial);
  // The projectile's own speed comes last, so its button changes with the projectile.
  const presets: readonly SpeedPreset[] = [...COMPOSE_SPEED_PRESETS, { key: "compose.speed.typical", speed: typical }];
  return (
    <>
      <Line label={label}>
        <input
          type="range"
          aria-label={label}
          min={10}
          max={5000}
          step={10}
          value={speed}
          onChange={({ target }) => onChange(target.valueAsNumber)}
        />
        <NumberField
          label={`${label} (${unit})`}
          className={styles.number}
          value={Math.round(toDisplaySpeed(speed, imperial))}
          min={1}
          max={Math.round(toDisplaySpeed(MAX_SHOT_SPEED, imperial))}
          step={1}
          onChange={(shown) => onChange(enteredSpeed(shown))}
        />
        {imperial && unit}
      </Line>
      <div className={styles.presets}>
        {presets.map((preset) => (
          <button key={preset.key} type="button" className={controls.quiet} onClick={() => onChange(preset.speed)}>
            {t(preset.key)}
          </button>
        ))}
      </div>
    </>
  );
}

interface SpinProps {
  /** rad/s; undefined while it is switched off. */
  readonly spin: number | undefined;
  readonly possible: boolean;
  readonly onChange: (spin: number | undefined) => void;
}

/**
 * The box decides whether there is a spin, the sign gives its direction and the size its rate. All
 * controls work in rpm and convert just before reporting.
 */
function Spin({ spin, possible, onChange }: SpinProps) {
  const t = useTranslate();
  const hint = t(possible ? "compose.spinHint" : "compose.spinJetHint");
  const setRpm = (rpm: number) => onChange(rpmToRadPerSec(rpm));
  // Null stands for switched off and for a projectile that cannot spin, even if its placement
  // still holds a spin. A spin of 0 is a number, so the box stays ticked and the slider visible.
  const rpm = spin !== undefined && possible ? radPerSecToRpm(spin) : null;
  const label = t("compose.spinRpm");
  // The slider is not linear: position 500 of 1000 means 5000 rpm, not 10,000, which leaves more
  // travel for slow spins. Its result is rounded before it is stored, so 387 gives an even 3000,
  // whereas a typed number is stored unrounded and only shown rounded. The last button keeps the
  // rate and turns the direction round.
  return (
    <>
      <label className={classNames(styles.line, !possible && styles.dimmed)} title={hint}>
        <span className={styles.label}>{t("compose.spin")}</span>
        <input
          type="checkbox"
          checked={rpm !== null}
          disabled={!possible}
          onChange={({ target }) => (target.checked ? setRpm(DEFAULT_SPIN_RPM) : onChange(undefined))}
        />
      </label>
      {rpm !== null && (
        <div className={styles.line}>
          <input
            type="range"
            aria-label={label}
            title={label}
            min={-SPIN_STEPS}
            max={SPIN_STEPS}
            step={1}
            value={spinToSlider(rpm)}
            onChange={({ target }) => setRpm(roundSpin(sliderToSpin(target.valueAsNumber)))}
          />
          <NumberField
            label={label}
            className={styles.number}
            value={roundSpin(rpm)}
            min={-MAX_SPIN_RPM}
            max={MAX_SPIN_RPM}
            step={10}
            onChange={setRpm}
          />
          <SymbolButton
            symbol={rpm < 0 ? "↻" : "↺"}
            title={t(rpm < 0 ? "compose.spinCw" : "compose.spinCcw")}
            onClick={() => setRpm(-rpm)}
          />
        </div>
      )}
    </>
  );
}
