// The cards of the catalogue: a full and a small one for each kind of item, and the heart that marks a favourite.
import { memo, type ReactNode } from "react";
import type { ProjectileDef } from "../../content/projectiles/model";
import { projectileShapes } from "../../content/projectiles/shapes";
import { type TargetDef, targetShapes } from "../../content/targets/model";
import {
  countryName,
  projectileDescription,
  projectileName,
  targetDescription,
  targetName,
} from "../../i18n/contentTexts";
import { useTranslate } from "../../i18n/hooks";
import { isTextKey } from "../../i18n/translate";
import { classNames } from "../../ui/controls/classNames";
import { useImperial } from "../../ui/units";
import { type Fact, projectileFacts, projectileSummary, targetFacts, targetSummary } from "./cardFacts";
import styles from "./cards.module.css";
import { type CatalogueItem, vehicleOriginYear } from "./catalogueItems";
import { toggleFavourite } from "./favourites";
import { LazyThumbnail } from "./LazyThumbnail";

/** The colour family of a round class; others are neutral. */
const ROUND_CLASS_BADGES: ReadonlyMap<string, string> = new Map([
  ["APFSDS", styles.red],
  ["APDS", styles.red],
  ["APCR", styles.orange],
  ["APCBC", styles.orange],
  ["APHEBC", styles.orange],
  ["APHE", styles.orange],
  ["AP", styles.orange],
  ["HEAT", styles.amber],
  ["EFP", styles.amber],
  ["HESH", styles.amber],
  ["HE", styles.yellow],
]);

/**
 * Draws nothing for a round without a class, so the cards can place it without asking first.
 */
function ClassBadge({ roundClass }: Pick<ProjectileDef, "roundClass">) {
  if (!roundClass) return null;
  // A class that the map does not list gets no colour and still shows its letters.
  return <span className={classNames(styles.badge, ROUND_CLASS_BADGES.get(roundClass))}>{roundClass}</span>;
}

/**
 * The names match those in Fact, because FullCard spreads a fact into these props once its key is
 * taken out. A field renamed in one has to be renamed in the other.
 */
interface FactRowProps {
  readonly label: string;
  readonly value: string;
  readonly note?: string;
  /** Takes both columns. */
  readonly wide?: boolean;
}

/**
 * The row shows the bare value; the note appears only in the tooltip, as in "233 mm RHA (at 500
 * m)".
 */
function FactRow({ label, value, note, wide }: FactRowProps) {
  return (
    <div className={classNames(styles.fact, wide && styles.wide)}>
      <dt>{label}</dt>
      <dd title={note ? `${value} (${note})` : value}>{value}</dd>
    </div>
  );
}

interface FullCardProps {
  readonly picture: ReactNode;
  readonly name: string;
  readonly badge?: ReactNode;
  /** Keeps its line when it is empty. */
  readonly origin: string | null;
  readonly facts: readonly Fact[];
  readonly description?: string;
  readonly note?: string;
}

/**
 * The frame that both full cards share. Only a null origin removes its paragraph, while an empty
 * string still draws one. Description and note disappear when they are empty or absent.
 */
function FullCard({ picture, name, badge, origin, facts, description, note }: FullCardProps) {
  const t = useTranslate();
  return (
    <div className={styles.full}>
      {picture}
      <div className={styles.text}>
        <div className={styles.title}>
          <div>
            <h3>{name}</h3>
            {origin !== null && <p>{origin}</p>}
          </div>
          {badge}
        </div>
        <dl className={styles.facts}>
          {facts.map(({ key, ...fact }) => (
            <FactRow key={key} label={t(key)} {...fact} />
          ))}
        </dl>
        <div className={styles.words}>
          {description && <p className={styles.description}>{description}</p>}
          {note && <p className={styles.note}>{note}</p>}
        </div>
      </div>
    </div>
  );
}

interface ProjectileCardProps {
  readonly def: ProjectileDef;
}

interface TargetCardProps {
  readonly def: TargetDef;
}

/**
 * Being memoised, the card is drawn again only for another definition object or when one of its
 * hooks reports a change. An edited design therefore has to arrive as a new object; the thumbnail
 * is kept by the same object and relies on this too.
 */
export const ProjectileCard = memo(function ProjectileCard({ def }: ProjectileCardProps) {
  const t = useTranslate();
  // Called for the redraw alone. The facts ask for the units themselves, so without this a
  // memoised card would keep its old figures after the setting changes.
  useImperial();
  const { roundClass, origin, year } = def;
  // The class is free text, so this key may name no text; isTextKey decides below whether it
  // reaches the translator.
  const note = `class.${roundClass}`;
  // Filtering the origin's parts avoids a stray dot when country or year is missing. With neither,
  // the result is an empty string and not null, so the line keeps its place.
  return (
    <FullCard
      picture={<LazyThumbnail className={styles.picture} item={def} shapes={() => projectileShapes(def)} />}
      name={projectileName(def)}
      badge={<ClassBadge roundClass={roundClass} />}
      origin={[countryName(origin), year].filter(Boolean).join(" · ")}
      facts={projectileFacts(def)}
      description={projectileDescription(def)}
      // A class of the user's own has no text.
      note={isTextKey(note) ? t(note) : undefined}
    />
  );
});

export const TargetCard = memo(function TargetCard({ def }: TargetCardProps) {
  // The result is not needed: names, descriptions and facts look up the language themselves, and
  // the hook makes the card follow when it changes.
  useTranslate();
  useImperial();
  // For a target that is no vehicle the origin is null, which drops that line altogether. Targets
  // have neither badge nor class note.
  return (
    <FullCard
      picture={<LazyThumbnail className={styles.picture} item={def} shapes={() => targetShapes(def)} />}
      name={targetName(def)}
      origin={vehicleOriginYear(def)}
      facts={targetFacts(def)}
      description={targetDescription(def)}
    />
  );
});

/**
 * Passes the same definition to the thumbnail as the full card does, so whichever is seen first
 * makes the drawing and the other reuses it.
 */
export const ProjectileMiniCard = memo(function ProjectileMiniCard({ def }: ProjectileCardProps) {
  useTranslate();
  useImperial();
  return (
    <div className={styles.mini}>
      <LazyThumbnail className={styles.miniPicture} item={def} shapes={() => projectileShapes(def)} />
      <h3>{projectileName(def)}</h3>
      <p>
        <ClassBadge roundClass={def.roundClass} />
        {projectileSummary(def)}
      </p>
    </div>
  );
});

/**
 * The summary takes both language and units from outside the props, hence the two hooks whose
 * results are dropped.
 */
export const TargetMiniCard = memo(function TargetMiniCard({ def }: TargetCardProps) {
  useTranslate();
  useImperial();
  return (
    <div className={styles.mini}>
      <LazyThumbnail className={styles.miniPicture} item={def} shapes={() => targetShapes(def)} />
      <h3>{targetName(def)}</h3>
      <p>{targetSummary(def)}</p>
    </div>
  );
});

/**
 * Kind and id are needed together, since a target and a projectile may have the same id.
 */
interface FavouriteButtonProps {
  readonly item: Pick<CatalogueItem, "kind" | "id">;
  readonly on: boolean;
  /** For full cards. */
  readonly big?: boolean;
}

/** Lies over the corner of a card, beside the card's own button and not in it. */
export function FavouriteButton({ item: { kind, id }, on, big = false }: FavouriteButtonProps) {
  const t = useTranslate();
  // Names what a click will do, not how things stand: a marked item offers to be unmarked. The
  // present state is told by aria-pressed.
  const title = t(on ? "library.unfavorite" : "library.favorite");
  // Holds no state of its own. A click changes the stored favourites, and the heart turns once the
  // parent passes a new value for on. The explicit type keeps it from submitting a surrounding
  // form.
  return (
    <button
      type="button"
      className={classNames(styles.heart, big && styles.big)}
      title={title}
      aria-label={title}
      aria-pressed={on}
      onClick={() => toggleFavourite(kind, id)}
    >
      <svg viewBox="0 0 16 16" aria-hidden>
        <path d="M8 13.8 2.5 8.5a3.5 3.5 0 0 1 0-5 3.5 3.5 0 0 1 5 0l.5.5.5-.5a3.5 3.5 0 0 1 5 0 3.5 3.5 0 0 1 0 5Z" />
      </svg>
    </button>
  );
}
