// The material panels as the program shows them: the info dialog on a material, and the lab as one of two tabs of a
// dialog that asks it before closing.
import { useEffect, useRef, useState } from "react";
import { createRoot } from "react-dom/client";
import { useAppStore } from "../../src/app/state/store";
import { Modal } from "../../src/app/ui/modal";
import { type LabGuard, labHasUnsavedDraft } from "../../src/library/materials/labGuard";
import { MaterialInfoDialog } from "../../src/library/materials/MaterialInfoDialog";
import { MaterialLab } from "../../src/library/materials/MaterialLab";
import { MaterialLabButton } from "../../src/library/materials/MaterialLabButton";
import { scifiIconStyle } from "../../src/library/materials/scifiIcons";
import { MATERIALS, materialIndex } from "../../src/sim/state/materials/materials";
import type { MaterialTuning } from "../../src/sim/state/tuning/tuning";
import "../../src/app/ui/theme.css";
import styles from "./materials.module.css";

function SettingsDialog() {
  const tab = useAppStore(({ settingsTab }) => settingsTab);
  const { openSettings, closeSettings } = useAppStore.getState();
  const guard = useRef<LabGuard | null>(null);
  const [askFirst, setAskFirst] = useState(false);
  useEffect(() => {
    if (tab !== "materials") setAskFirst(false);
  }, [tab]);
  const cancel = () => {
    if (guard.current) {
      guard.current.escape();
    } else if (labHasUnsavedDraft(useAppStore.getState().materialTuning)) {
      setAskFirst(true);
      openSettings("materials");
    } else {
      closeSettings();
    }
  };
  if (tab === null) return null;
  return (
    <Modal label="Settings" className={styles.dialog} onCancel={cancel}>
      <nav>
        <button type="button" onClick={() => openSettings("visual")}>
          Visual
        </button>
        <button type="button" onClick={() => openSettings("materials")}>
          Materials
        </button>
      </nav>
      {tab === "materials" ? <MaterialLab guard={guard} askFirst={askFirst} /> : <p>Nothing to set</p>}
    </Modal>
  );
}

function Page({ material }: { readonly material: string }) {
  const [open, setOpen] = useState(false);
  const index = materialIndex(material);
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        About this material
      </button>
      <MaterialLabButton />
      {open && <MaterialInfoDialog material={MATERIALS[index]} index={index} onClose={() => setOpen(false)} />}
      <SettingsDialog />
    </>
  );
}

export function show(material: string): void {
  const root = document.createElement("div");
  root.id = "root";
  document.body.append(root);
  createRoot(root).render(<Page material={material} />);
}

export function savedTuning(): MaterialTuning {
  return useAppStore.getState().materialTuning;
}

export function tune(tuning: MaterialTuning): void {
  useAppStore.getState().setMaterialTuning(tuning);
}

/** By material id, whether the browser can read the picture of its icon. */
export async function iconsDrawn(): Promise<Record<string, boolean>> {
  const drawn: Record<string, boolean> = {};
  for (const { id } of MATERIALS) {
    const address = scifiIconStyle(id)?.backgroundImage?.slice('url("'.length, -'")'.length);
    if (!address) continue;
    const image = new Image();
    image.src = address;
    drawn[id] = await image.decode().then(
      () => true,
      () => false,
    );
  }
  return drawn;
}
