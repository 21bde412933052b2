// The material lab: what the user changes here holds for every simulation on the device, once it is saved.
import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { useTranslate } from "../../i18n/hooks";
import { MATERIAL_INDEX } from "../../sim/state/materials/materials";
import type { MaterialTuning } from "../../sim/state/tuning/tuning";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { FLASK, WordIcon } from "../../ui/controls/icons";
import { useAppStore } from "../../ui/state/store";
import { keepEdits, keptEdits, type LabGuard, type LabGuardSlot } from "./labGuard";
import styles from "./MaterialLab.module.css";
import { MaterialList } from "./MaterialList";
import { MaterialPanel } from "./MaterialPanel";
import { editTuning, tuningDiffCount, withEdits } from "./tuningValues";

interface MaterialLabProps {
  /**
   * The lab puts its own handlers in here while it is mounted, so that whoever holds the slot can
   * ask it to close and unsaved edits still lead to the question.
   */
  readonly guard: LabGuardSlot;
  /** Opens with the question whether to discard the edits. */
  readonly askFirst?: boolean;
}

/**
 * Empties the kept edits before the lab goes, or the next one to open would start with what was
 * just discarded. It asks nothing: `requestClose` checks for unsaved changes first.
 */
function closeLab(): void {
  keepEdits({});
  useAppStore.getState().setMaterialLab(false);
}

export function MaterialLab({ guard, askFirst = false }: MaterialLabProps) {
  const t = useTranslate();
  const saved = useAppStore(({ materialTuning }) => materialTuning);
  // Holds only what differs from the saved tuning by the user's doing. The start value comes from
  // outside the component, so edits outlast a lab that is unmounted without `closeLab`.
  const [edits, setEdits] = useState(keptEdits);
  // Read once, when the lab mounts. Later choices stay in this component and don't go back to the
  // store.
  const [chosen, setChosen] = useState(() => useAppStore.getState().materialLabFocus);
  const [asking, setAsking] = useState(askFirst);
  /** The device has not stored what was saved last. */
  const [refused, setRefused] = useState(false);
  // All other materials follow what is saved, also in another tab of the browser.
  const draft = withEdits(saved, edits);
  const unsaved = tuningDiffCount(draft, saved);

  // Keeps the outside copy and the state in step, so changes to the edits should go through here.
  // The count is taken from `changed`, since `draft` still belongs to the render before.
  const replaceEdits = (changed: MaterialTuning) => {
    keepEdits(changed);
    setEdits(changed);
    // Nothing is left to ask about.
    if (tuningDiffCount(withEdits(saved, changed), saved) === 0) setAsking(false);
  };
  // Merges by material, not by property: with edits of {a: {x: 1}}, passing {a: {y: 2}} leaves {a:
  // {y: 2}}. Callers must therefore hand over all overrides of a material.
  const edit = (materials: MaterialTuning) => replaceEdits({ ...edits, ...materials });
  // The edits are emptied even when the device refuses. `refused` then keeps the save button
  // enabled, so the same draft can be handed over again with nothing unsaved.
  const save = () => {
    setRefused(!useAppStore.getState().setMaterialTuning(draft));
    replaceEdits({});
  };
  // Each material gets an empty entry rather than none, because one missing from the edits would
  // follow its saved values again. Nothing is stored until the user saves.
  const resetAll = () => edit(Object.fromEntries(Object.keys(draft).map((id) => [id, {}])));
  const requestClose = () => {
    if (unsaved > 0) setAsking(true);
    else closeLab();
  };
  // Has no dependency list on purpose: the handlers close over `unsaved` and `asking`, and must be
  // replaced after each render. The cleanup clears the slot only if it still holds this lab's own
  // handlers, so it can't remove those of another.
  useLayoutEffect(() => {
    const own: LabGuard = { requestClose, escape: asking ? () => setAsking(false) : requestClose };
    guard.current = own;
    return () => {
      if (guard.current === own) guard.current = null;
    };
  });

  const lab = useRef<HTMLDivElement>(null);
  const question = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the question comes and goes with it
  useEffect(() => {
    // While nothing is asked the question isn't rendered and its ref is null, so the focus goes to
    // the lab. Otherwise it would be lost with the footer button that was just pressed and has
    // vanished.
    (question.current ?? lab.current)?.focus({ preventScroll: true });
  }, [asking]);

  // An id that the material table doesn't know gives undefined and shows the placeholder, just as
  // no choice does.
  const index = chosen === null ? undefined : MATERIAL_INDEX.get(chosen);
  const untouched = Object.keys(draft).length === 0;
  // Counts only when nothing is unsaved: with 2 unsaved changes after a refused save, the footer
  // shows the 2, not the failure.
  const settled = refused ? "storage.writeFailed" : untouched ? "tune.factoryAll" : "tune.clean";
  const status = unsaved > 0 ? t("tune.unsaved", { n: unsaved }) : t(settled);
  return (
    <div ref={lab} tabIndex={-1} className={styles.lab}>
      <div className={classNames(styles.content, index !== undefined && styles.chosen)}>
        <p className={classNames(controls.note, styles.subtitle)}>{t("tune.subtitle")}</p>
        <MaterialList className={styles.list} draft={draft} chosen={chosen} onChoose={setChosen} />
        {chosen === null || index === undefined ? (
          <div className={styles.placeholder}>
            <WordIcon shape={FLASK} />
            {t("tune.pick")}
          </div>
        ) : (
          <div key={chosen} className={styles.material}>
            <button type="button" className={classNames(controls.quiet, styles.back)} onClick={() => setChosen(null)}>
              ‹ {t("tune.back")}
            </button>
            <MaterialPanel
              index={index}
              overrides={draft[chosen]}
              onChange={(key, value) => edit(editTuning(draft, chosen, key, value))}
              onReset={() => edit({ [chosen]: {} })}
            />
          </div>
        )}
      </div>
      {asking ? (
        <div ref={question} role="alert" tabIndex={-1} className={styles.footer}>
          <span className={styles.status}>{t("tune.discardAsk")}</span>
          <button type="button" className={controls.button} onClick={() => setAsking(false)}>
            {t("tune.keep")}
          </button>
          <button type="button" className={classNames(controls.button, controls.danger)} onClick={closeLab}>
            {t("tune.discard")}
          </button>
        </div>
      ) : (
        <div className={styles.footer}>
          <button type="button" className={controls.quiet} disabled={untouched} onClick={resetAll}>
            ↺ {t("tune.resetAll")}
          </button>
          <span role="status" className={styles.status}>
            {status}
          </span>
          <button type="button" className={controls.button} onClick={requestClose}>
            {t("tune.cancel")}
          </button>
          <button type="button" className={controls.primary} disabled={unsaved === 0 && !refused} onClick={save}>
            {t("tune.save")}
          </button>
        </div>
      )}
    </div>
  );
}
