// The composition as a form: what stands on the stage, what is fired at it, and how finely the scene is built.
import { useLayoutEffect, useRef, useState } from "react";
import { useTranslate } from "../../../i18n/hooks";
import type { TextKey } from "../../../i18n/translate";
import type { Composition } from "../../../scene/sceneTypes";
import controls from "../../../ui/controls/controls.module.css";
import { useKeptFocus } from "../../../ui/controls/keptFocus";
import type { PickerRequest } from "../session/session";
import {
  changeShot,
  changeTarget,
  type ItemKind,
  type ItemRef,
  MAX_SHOTS,
  MAX_TARGETS,
  withItem,
  withoutItem,
} from "../stage/compositionEdits";
import styles from "./ComposePanel.module.css";
import { ShotRow, TargetRow } from "./composeRows";
import { ItemPicker } from "./ItemPicker";
import { newShot, newTarget, replaceProjectile, replaceTarget } from "./pickedItems";
import { QualityPanel, type QualityPanelProps } from "./QualityPanel";

/**
 * Text and limits for one of the two lists. The panel looks up the entry for the open kind, so
 * both lists share the same markup for their empty text, add buttons and hint.
 */
interface ItemTab {
  readonly title: TextKey;
  readonly none: TextKey;
  readonly hint: TextKey;
  /**
   * One button for each entry. The kind is what the picker opens with, not the kind of the list: a
   * body is picked separately but lands among the targets.
   */
  readonly add: readonly { readonly text: TextKey; readonly kind: PickerRequest["kind"] }[];
  readonly most: number;
}

/**
 * Keyed by every ItemKind, so a new kind does not compile until it has a tab here.
 */
const TABS: Readonly<Record<ItemKind, ItemTab>> = {
  target: {
    title: "compose.targets",
    none: "compose.noTargets",
    hint: "compose.targetsHint",
    add: [
      { text: "compose.addTarget", kind: "target" },
      { text: "compose.addBody", kind: "body" },
    ],
    most: MAX_TARGETS,
  },
  shot: {
    title: "compose.shots",
    none: "compose.noShots",
    hint: "compose.shotsHint",
    add: [{ text: "compose.addShot", kind: "projectile" }],
    most: MAX_SHOTS,
  },
};

/** An item that is picked from the catalogue, and the place in its list of the one that it replaces. */
interface PickRequest {
  readonly kind: PickerRequest["kind"];
  /**
   * Left out when an item is added. Compare it with undefined, since 0 is the first place in the
   * list.
   */
  readonly index?: number;
}

/**
 * The optional second argument of onChange still lets the same function go to QualityPanel, which
 * passes only the composition and so reports no change of selection.
 */
interface ComposePanelProps extends QualityPanelProps {
  /** Gets the whole composition after every edit, and what is selected from then on where that changes. */
  readonly onChange: (comp: Composition, changes?: { readonly selection: ItemRef | null }) => void;
  readonly selection: ItemRef | null;
  readonly onSelect: (item: ItemRef) => void;
}

export function ComposePanel({ selection, onSelect, ...quality }: ComposePanelProps) {
  const { comp, onChange, disabled } = quality;
  const t = useTranslate();
  const keptFocus = useKeptFocus();
  // Kept apart from the selection, so the user can look through the other list without selecting
  // anything in it.
  const [kind, setKind] = useState<ItemKind>("target");
  const [request, setRequest] = useState<PickRequest | null>(null);

  // The list with the selected item opens.
  const [followed, setFollowed] = useState<ItemRef | null>(null);
  // State is set while rendering, so React renders again with the right list before the layout
  // effect looks for the row. The comparison is by identity, and setFollowed has to run or the
  // render would repeat without end. A selection of null leaves the open list as it is.
  if (selection !== followed) {
    setFollowed(selection);
    if (selection) setKind(selection.kind);
  }

  // What was selected on the stage may be far down its list. A row that is being pressed stays where it is.
  const selectedRow = useRef<HTMLLIElement>(null);
  // Holds the very object handed to onSelect. The effect below recognises a press by identity, so
  // a parent that gave back a copy would make the pressed row scroll.
  const pressed = useRef<ItemRef | null>(null);
  // Runs once the row's ref is set and before the screen is painted. With nothing selected the ref
  // is empty and nothing scrolls.
  useLayoutEffect(() => {
    if (selection !== pressed.current) selectedRow.current?.scrollIntoView({ block: "nearest" });
  }, [selection]);

  // The props that both kinds of row share. At most one row gets the ref, so selectedRow never
  // points at a row that merely has the same index in the other list.
  const rowAt = (index: number) => {
    const selected = selection?.kind === kind && selection.index === index;
    return {
      selected,
      ref: selected ? selectedRow : undefined,
      onSelect: () => {
        // A row reports both the press and the focus that follows it. Without this, working inside
        // a selected row would select it again with a new object each time.
        if (selected) return;
        // Has to be set before onSelect, because the effect compares the new selection with it.
        pressed.current = { kind, index };
        onSelect(pressed.current);
      },
      onSwap: () => setRequest({ kind: kind === "shot" ? "projectile" : "target", index }),
      // Later items move up by one, so an index kept from before could point at a neighbour: after
      // removing 1, the former 2 is 1.
      onRemove: () => onChange(withoutItem(comp, kind, index), { selection: null }),
    };
  };

  const counts = { target: comp.targets.length, shot: comp.shots.length };
  const { none, hint, add, most } = TABS[kind];
  return (
    <div {...keptFocus} className={styles.panel}>
      <div className={controls.segments}>
        {(["target", "shot"] as const).map((each) => (
          <button key={each} type="button" aria-pressed={each === kind} onClick={() => setKind(each)}>
            {t(TABS[each].title)} <small>{counts[each]}</small>
          </button>
        ))}
      </div>
      <fieldset className={styles.items} disabled={disabled}>
        {/* An item is its place: when one is removed, the next one takes over its row, and the focus in it.
            biome-ignore-start lint/suspicious/noArrayIndexKey: see above */}
        <ul>
          {kind === "target"
            ? comp.targets.map((placement, index) => (
                <TargetRow
                  key={index}
                  placement={placement}
                  onChange={(changes) => onChange(changeTarget(comp, index, changes))}
                  {...rowAt(index)}
                />
              ))
            : comp.shots.map((placement, index) => (
                <ShotRow
                  key={index}
                  placement={placement}
                  onChange={(changes) => onChange(changeShot(comp, index, changes))}
                  {...rowAt(index)}
                />
              ))}
        </ul>
        {/* biome-ignore-end lint/suspicious/noArrayIndexKey: see above */}
        {counts[kind] === 0 && <p>{t(none)}</p>}
        <div className={styles.add}>
          {add.map((button) => (
            <button
              key={button.kind}
              type="button"
              className={controls.button}
              disabled={counts[kind] >= most}
              onClick={() => setRequest({ kind: button.kind })}
            >
              {t(button.text)}
            </button>
          ))}
        </div>
        <p className={controls.note}>{t(hint)}</p>
      </fieldset>
      <QualityPanel {...quality} />
      {request && <Picker {...request} comp={comp} onChange={onChange} onClose={() => setRequest(null)} />}
    </div>
  );
}

interface PickerProps extends PickRequest, Pick<ComposePanelProps, "comp" | "onChange"> {
  readonly onClose: () => void;
}

/**
 * Mounted only while a request is open. Without an index the picked item is added, with one it
 * takes the place of the item there.
 */
function Picker({ kind, index, comp, onChange, onClose }: PickerProps) {
  const isShot = kind === "projectile";
  const add = (id: string) => {
    const item = isShot ? newShot(comp, id) : newTarget(comp, id);
    // Taken from the composition before the edit, so it is the index of the item about to be
    // appended: with two shots present, the new one is selected as index 2.
    const { length } = isShot ? comp.shots : comp.targets;
    onChange(withItem(comp, item), { selection: { kind: item.kind, index: length } });
  };
  if (index === undefined) return <ItemPicker kind={kind} onPick={add} onClose={onClose} />;
  // Only "projectile" leads to the shots; "target" and "body" both work on the targets.
  const replace = isShot ? replaceProjectile : replaceTarget;
  const replacedId = isShot ? comp.shots[index].projectileId : comp.targets[index].targetId;
  return (
    <ItemPicker
      kind={kind}
      selectedId={replacedId}
      onPick={(id) => {
        // Picking the same item again is no edit. A real replacement passes no selection, since
        // the item keeps its place.
        if (id !== replacedId) onChange(replace(comp, index, id));
      }}
      onClose={onClose}
    />
  );
}
