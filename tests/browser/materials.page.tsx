// The material panels as the program shows them: the info dialog on a material, and the lab in the settings.
import { useState } from "react";
import { createRoot } from "react-dom/client";
import { SettingsDialog } from "../../src/app/settings/SettingsDialog";
import { MaterialInfoDialog } from "../../src/library/materials/MaterialInfoDialog";
import { MaterialLabButton } from "../../src/library/materials/MaterialLabButton";
import { scifiIconStyle } from "../../src/library/materials/scifiIcons";
import { MATERIALS, materialIndex } from "../../src/sim/state/materials/materials";
import type { MaterialTuning } from "../../src/sim/state/tuning/tuning";
import { useAppStore } from "../../src/ui/state/store";
import "../../src/ui/controls/theme.css";

/**
 * The info dialog hangs on local state, the settings dialog on the store: it is there as long as
 * settingsTab isn't null.
 */
function Page({ material }: { readonly material: string }) {
  const [open, setOpen] = useState(false);
  const settingsOpen = useAppStore(({ settingsTab }) => settingsTab !== null);
  const index = materialIndex(material);
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        About this material
      </button>
      <MaterialLabButton />
      {open && <MaterialInfoDialog material={MATERIALS[index]} index={index} onClose={() => setOpen(false)} />}
      {settingsOpen && <SettingsDialog />}
    </>
  );
}

/**
 * Meant to be called once per page. A second call would add another set of the same buttons, and a
 * lookup by name would find two.
 */
export function show(material: string): void {
  const root = document.createElement("div");
  root.id = "root";
  document.body.append(root);
  createRoot(root).render(<Page material={material} />);
}

/**
 * Reads the store, so edits still pending in the lab are not in it.
 */
export function savedTuning(): MaterialTuning {
  return useAppStore.getState().materialTuning;
}

/**
 * Replaces the whole tuning; an empty object puts every material back to its factory values.
 */
export function tune(tuning: MaterialTuning): void {
  useAppStore.getState().setMaterialTuning(tuning);
}

/** By material id, whether the browser can read the picture of its icon. */
export async function iconsDrawn(): Promise<Record<string, boolean>> {
  const drawn: Record<string, boolean> = {};
  for (const { id } of MATERIALS) {
    // Takes the address out of its CSS wrapper: url("abc") becomes abc. Materials without an icon
    // are left out of the result, not reported as false.
    const address = scifiIconStyle(id)?.backgroundImage?.slice('url("'.length, -'")'.length);
    if (!address) continue;
    const image = new Image();
    image.src = address;
    // A rejected decode becomes false here, so one broken picture doesn't end the loop.
    drawn[id] = await image.decode().then(
      () => true,
      () => false,
    );
  }
  return drawn;
}
