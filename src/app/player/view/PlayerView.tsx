// What the player shows: the stage over its controls, the panel beside them, and the questions it asks.
import { presetAt, QUALITY_PRESETS } from "../../../content/quality";
import { useTranslate } from "../../../i18n/hooks";
import { getLocale } from "../../../i18n/language";
import type { Composition } from "../../../scene/sceneTypes";
import { SAFE_START } from "../../../ui/device/startMarker";
import { useAppStore } from "../../../ui/state/store";
import { ComposePanel } from "../compose/ComposePanel";
import { ItemPicker } from "../compose/ItemPicker";
import { runAnyway, runLighter } from "../session/fire";
import { roundBudget } from "../session/qualityRules";
import { acceptRiskyQuality, keepInSight, pickQuality } from "../session/runControls";
import type { ScenePlan } from "../session/scenePlan";
import type { PlayerChanges, PlayerSession } from "../session/session";
import { addItemAt, closePicker } from "../session/stageActions";
import { ControlsBar } from "./ControlsBar";
import { FloatingControls } from "./FloatingControls";
import { HeavySceneModal, QualityRiskModal } from "./PlayerDialogs";
import styles from "./PlayerView.module.css";
import { SidePanel } from "./SidePanel";
import { Stage } from "./Stage";
import { usePlayer } from "./usePlayer";

interface PlayerViewProps {
  readonly session: PlayerSession;
  /** Of the composition that is edited. */
  readonly plan: ScenePlan;
}

/**
 * The plan comes from the caller and isn't worked out here: the bar gets its particle count, the
 * compose panel the rest. StagePicker and Questions are always mounted, and render nothing until
 * the session holds something for them.
 */
export function PlayerView({ session, plan }: PlayerViewProps) {
  return (
    <div className={styles.player}>
      <Stage session={session}>
        <FloatingControls session={session} />
      </Stage>
      <ControlsBar session={session} particles={plan.particles} />
      <SidePanel session={session}>
        <ComposeChoices session={session} plan={plan} />
      </SidePanel>
      <StagePicker session={session} />
      <Questions session={session} />
    </div>
  );
}

/**
 * Connects the panel to the session: the panel gets plain values and callbacks, and each change
 * goes through the session before it comes back as new values.
 */
function ComposeChoices({ session, plan }: Pick<PlayerViewProps, "session" | "plan">) {
  const composition = usePlayer(session, (state) => state.composition);
  const building = usePlayer(session, (state) => state.building);
  const selection = usePlayer(session, (state) => state.selection);
  const note = useQualityNote(session, plan);
  // The edit has to be stored first: keepInSight is given only the session, so called earlier it
  // would find the composition from before the change.
  const edit = (edited: Composition, changes?: PlayerChanges) => {
    session.edit(edited, changes);
    keepInSight(session);
  };
  // The note is appended to a copy of the warnings, because the plan belongs to the caller and
  // would otherwise gain another note with each render.
  return (
    <ComposePanel
      comp={composition}
      onChange={edit}
      selection={selection}
      onSelect={(item) => session.set({ selection: item })}
      particles={plan.particles}
      resolution={plan.spacing}
      warnings={note === null ? plan.warnings : [...plan.warnings, note]}
      disabled={building}
      onPickQuality={(level) => pickQuality(session, level)}
    />
  );
}

/** Why a scene is coarser than the user asked for; null when it isn't. */
function useQualityNote(session: PlayerSession, { qualityCapped }: ScenePlan): string | null {
  const t = useTranslate();
  const maxQuality = useAppStore(({ settings }) => settings.maxQuality);
  const autoQuality = usePlayer(session, (state) => state.autoQuality);
  // Stands below the hooks, since React needs them called in the same order on each render. After
  // a safe start there is no note, even if the quality is capped.
  if (!qualityCapped || SAFE_START) return null;
  const quality = t(`quality.${presetAt(maxQuality).id}`);
  // Both texts name the preset of the maxQuality setting; autoQuality only decides which of them
  // explains it.
  return t(autoQuality === null ? "player.qualityCapped" : "player.qualityAuto", { quality });
}

/** Picks an item for the point of the stage that the add menu was opened on. */
function StagePicker({ session }: Pick<PlayerViewProps, "session">) {
  const picker = usePlayer(session, (state) => state.picker);
  if (!picker) return null;
  // The kind and the point were stored when the picker opened, so the item lands there wherever
  // the pointer is by the time one is chosen.
  const { kind, wx, wy } = picker;
  return (
    <ItemPicker
      kind={kind}
      onPick={(id) => addItemAt(session, kind, id, wx, wy)}
      onClose={() => closePicker(session)}
    />
  );
}

/**
 * Each question is open for as long as its field in the session is set, and cancelling sets the
 * field to null. The two fields don't depend on each other, so nothing here keeps both dialogs
 * from being open at once.
 */
function Questions({ session }: Pick<PlayerViewProps, "session">) {
  const t = useTranslate();
  // An index into QUALITY_PRESETS, where 0 is a valid place. That is why it is compared with null
  // below: a plain truth test would pass over the first preset.
  const risky = usePlayer(session, (state) => state.riskyQuality);
  // An object or null, so a truth test is enough. Its lighter.quality goes into the text key as it
  // is, unlike the index above, which has to be looked up first. A wide scene gets a text without
  // a number; otherwise the particle count is rounded and written in the user's locale.
  const heavy = usePlayer(session, (state) => state.heavyOffer);
  return (
    <>
      {risky !== null && (
        <QualityRiskModal
          text={t("player.qualityRisk", { quality: t(`quality.${QUALITY_PRESETS[risky].id}`) })}
          use={t("player.qualityRiskUse")}
          cancel={t("player.qualityRiskCancel")}
          onUse={() => acceptRiskyQuality(session)}
          onCancel={() => session.set({ riskyQuality: null })}
        />
      )}
      {heavy && (
        <HeavySceneModal
          text={
            heavy.wide
              ? t("player.heavyWideText")
              : t("player.heavyText", { particles: roundBudget(heavy.particles).toLocaleString(getLocale()) })
          }
          lighter={t("player.heavyLighter", { quality: t(`quality.${heavy.lighter.quality}`) })}
          anyway={t("player.heavyAnyway")}
          dontAsk={t("player.heavyDontAsk")}
          onLighter={(dontAsk) => runLighter(session, dontAsk)}
          onAnyway={(dontAsk) => runAnyway(session, dontAsk)}
          onCancel={() => session.set({ heavyOffer: null })}
        />
      )}
    </>
  );
}
