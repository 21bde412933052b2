// The controls in the upper right corner of the stage, and the news of a recording.
import { useEffect, useState } from "react";
import { createPortal } from "react-dom";
import { useTranslate } from "../../../i18n/hooks";
import { classNames } from "../../../ui/controls/classNames";
import controls from "../../../ui/controls/controls.module.css";
import { ISLAND_REC_SLOT, useCompactLayout } from "../../../ui/device/layout";
import { useAppStore } from "../../../ui/state/store";
import { type RecorderHandle, useRecorder } from "../../recording/useRecorder";
import type { PlayerSession } from "../session/session";
import styles from "./FloatingControls.module.css";
import { RecordButton, RecorderStatus, SmoothNote } from "./RecordControls";
import { useSidePanelOpen } from "./SidePanel";
import { usePlayer } from "./usePlayer";

interface FloatingControlsProps {
  readonly session: PlayerSession;
}

export function FloatingControls({ session }: FloatingControlsProps) {
  const recorder = useRecorder(session);
  const compact = useCompactLayout();
  const immersive = useAppStore((state) => state.immersive);
  const drawer = usePlayer(session, ({ drawerMode }) => drawerMode);
  const panelOpen = useSidePanelOpen(session);
  const place = classNames(
    styles.corner,
    compact && styles.underHeader,
    immersive && styles.immersive,
    drawer && panelOpen && styles.besideDrawer,
  );
  return (
    <>
      <div className={place}>
        <SmoothNote recorder={recorder} />
        {/* Out of full screen a recording goes on, and so does the button that ends it. */}
        {recorder.supported && !compact && (immersive || recorder.active) && (
          <RecordButton recorder={recorder} session={session} />
        )}
        {!compact && <PanelToggle session={session} />}
      </div>
      {recorder.supported && compact && <HeaderRecordButton recorder={recorder} session={session} />}
      <RecorderStatus recorder={recorder} />
    </>
  );
}

/** On a phone the button sits among the header's controls. */
function HeaderRecordButton({ session, recorder }: FloatingControlsProps & { readonly recorder: RecorderHandle }) {
  const shown = useAppStore(({ tab }) => tab === "player");
  const [slot, setSlot] = useState<HTMLElement | null>(null);
  // The editors are shown without that part of the header: afterwards it is another one.
  useEffect(() => setSlot(shown ? document.getElementById(ISLAND_REC_SLOT) : null), [shown]);
  if (!slot) return null;
  return createPortal(<RecordButton recorder={recorder} session={session} />, slot);
}

function PanelToggle({ session }: { readonly session: PlayerSession }) {
  const t = useTranslate();
  const drawer = usePlayer(session, ({ drawerMode }) => drawerMode);
  const running = usePlayer(session, ({ mode }) => mode === "sim");
  const open = useSidePanelOpen(session);
  const setPanelOpen = useAppStore((state) => state.setPanelOpen);
  // The column beside the stage stays while the stage is edited.
  if (!drawer && !running) return null;
  const title = t(open ? "player.closePanel" : "player.openPanel");
  const toggle = () => (drawer ? setPanelOpen((wasOpen) => !wasOpen) : session.set({ readingsOpen: !open }));
  return (
    <button
      type="button"
      className={classNames(controls.button, (open || drawer) && controls.square)}
      title={title}
      aria-label={open || drawer ? title : undefined}
      aria-expanded={open}
      onClick={toggle}
    >
      {open ? "✕" : drawer ? "☰" : `☰ ${t("hud.readings")}`}
    </button>
  );
}
