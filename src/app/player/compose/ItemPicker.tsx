// The catalogue, opened for an item of the stage.
import { useTranslate } from "../../../i18n/hooks";
import { CataloguePicker } from "../../../library/catalogue/CataloguePicker";
import { useAppStore } from "../../../ui/state/store";
import type { PickerRequest } from "../session/session";

interface ItemPickerProps {
  readonly kind: PickerRequest["kind"];
  /**
   * Given only when an item is being replaced.
   */
  readonly selectedId?: string;
  readonly onPick: (id: string) => void;
  readonly onClose: () => void;
}

/**
 * The catalogue knows no kind "body": a body is a target, so the picker opens on targets with
 * another first group and title. For the other kinds the empty object adds no props, which leaves
 * CataloguePicker to its own defaults.
 */
export function ItemPicker({ kind, ...picker }: ItemPickerProps) {
  const t = useTranslate();
  const libraryVersion = useAppStore((state) => state.libraryVersion);
  const bodies = kind === "body" ? { initialGroup: "bodies", title: t("library.bodies") } : {};
  return (
    <CataloguePicker
      kind={kind === "projectile" ? "projectile" : "target"}
      libraryVersion={libraryVersion}
      importable
      {...bodies}
      {...picker}
    />
  );
}
