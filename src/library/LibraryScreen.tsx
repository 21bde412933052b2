// The library's tab: the whole catalogue with what can be done with each item, and the exchange of the user's designs.
import { type ReactNode, useCallback, useMemo, useState } from "react";
import { useTranslate } from "../i18n/hooks";
import { translate } from "../i18n/translate";
import { classNames } from "../ui/controls/classNames";
import controls from "../ui/controls/controls.module.css";
import { BinIcon } from "../ui/controls/icons";
import { Question } from "../ui/controls/Question";
import { type ShareOutcome, shareJsonFile } from "../ui/saveFile";
import { useAppStore } from "../ui/state/store";
import { CommunityLink } from "./CommunityLink";
import { type ActionPlace, CatalogueBrowser } from "./catalogue/CatalogueBrowser";
import { type CatalogueItem, catalogueItems } from "./catalogue/catalogueItems";
import { designFiles } from "./designs/designWriter";
import type { DesignEntry } from "./designs/materialMaps";
import { useDesignImport } from "./designs/useDesignImport";
import { deleteProjectile, deleteTarget } from "./designs/userLibrary";
import styles from "./LibraryScreen.module.css";
import { type Notice, NoticeBar, useNotice } from "./NoticeBar";

/**
 * Draws the library's tab around a CatalogueBrowser and gives it the buttons for each item and the
 * tools for import and export. Import, export and deletion all report through one notify function.
 * It takes a function that returns the text, not the text itself, so the bar asks for the wording
 * when it draws. An item to be deleted waits in the screen's state until the dialog is done with
 * it; a successful deletion calls bumpLibrary, and a new libraryVersion has the items gathered
 * again.
 */
const LIBRARY_KINDS = ["target", "projectile"] as const;

type Notify = (notice: Notice) => void;

function itemToDesignEntry(item: CatalogueItem): DesignEntry {
  return item.kind === "projectile"
    ? { kind: "projectile", def: item.projectile }
    : { kind: "target", def: item.target };
}

/** One file after the other; the user may stop it at each. */
async function shareDesigns(entries: readonly DesignEntry[]): Promise<ShareOutcome> {
  // The result when there is no file at all. Otherwise the outcome of the last file tried is
  // returned, and a cancelled one ends the loop.
  let outcome: ShareOutcome = "cancelled";
  for (const { name, text } of designFiles(entries)) {
    outcome = await shareJsonFile(name, text);
    if (outcome === "cancelled") break;
  }
  return outcome;
}

/**
 * Turns a failure into a notice instead of rejecting, so the click handlers can drop the promise
 * it returns.
 */
async function exportItems(items: readonly CatalogueItem[], notify: Notify): Promise<void> {
  // Takes the old notice away first: a cancelled export tells nothing, and the bar would otherwise
  // go on showing the news of an earlier operation.
  notify(null);
  if (items.length === 0) return notify(() => translate("library.nothingToExport"));
  const entries = items.map(itemToDesignEntry);
  // A function like the notice itself, so that the part about the designs is worded in the same
  // language as the sentence round it. One entry is told by its name, three as a number with n =
  // 3.
  const what = () =>
    entries.length === 1
      ? translate("library.oneDesign", { name: entries[0].def.name })
      : translate("library.manyDesigns", { n: entries.length });
  try {
    const outcome = await shareDesigns(entries);
    if (outcome === "cancelled") return;
    notify(() => translate(outcome === "shared" ? "library.sent" : "library.downloaded", { what: what() }));
  } catch {
    notify(() => translate("library.exportFailed"));
  }
}

export function LibraryScreen() {
  const t = useTranslate();
  const libraryVersion = useAppStore((state) => state.libraryVersion);
  const immersive = useAppStore((state) => state.immersive);
  const [notice, notify] = useNotice();
  const [doomed, setDoomed] = useState<CatalogueItem | null>(null);
  const { bringIn, dialog, showMine } = useDesignImport(notify);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the registries change with the version
  const items = useMemo(() => catalogueItems(LIBRARY_KINDS), [libraryVersion]);
  // Taken from the whole list, not from what the browser's filter shows: exporting covers the
  // user's targets and projectiles alike, whatever is searched for.
  const mine = items.filter((item) => item.mine);
  // The same for as long as the screen, so that the cards are not drawn again with every notice.
  const actions = useCallback(
    (item: CatalogueItem, place: ActionPlace, close: () => void) => (
      <ItemActions item={item} place={place} close={close} notify={notify} onDelete={setDoomed} />
    ),
    [notify],
  );
  const importFile = () => {
    // What comes of it is news, also when it is the same as last time.
    notify(null);
    bringIn();
  };
  // With no designs of the user's own only the hint changes; the button still works, and
  // exportItems answers the empty list with a notice.
  const exportHint = mine.length > 0 ? t("library.exportMineHint", { n: mine.length }) : t("library.exportNoneHint");
  const tools = (
    <>
      <button type="button" className={controls.button} title={t("library.importHint")} onClick={importFile}>
        {t("library.import")}
      </button>
      <button type="button" className={controls.button} title={exportHint} onClick={() => exportItems(mine, notify)}>
        {t("library.exportMine")}
      </button>
      <CommunityLink />
    </>
  );
  return (
    <div className={classNames(styles.screen, immersive && styles.immersive)}>
      <CatalogueBrowser
        kinds={LIBRARY_KINDS}
        libraryVersion={libraryVersion}
        actions={actions}
        tools={tools}
        count={t("library.count", { total: items.length, mine: mine.length })}
        showMine={showMine}
      />
      <NoticeBar notice={notice} onClose={() => notify(null)} />
      {doomed && <DeleteDialog item={doomed} notify={notify} onDone={() => setDoomed(null)} />}
      {dialog}
    </div>
  );
}

/**
 * The close function has an effect only in the detail sheet. Under a card the browser passes one
 * that does nothing, so the actions can call it in every place.
 */
interface ItemActionsProps {
  readonly item: CatalogueItem;
  readonly place: ActionPlace;
  readonly close: () => void;
  readonly notify: Notify;
  readonly onDelete: (item: CatalogueItem) => void;
}

/**
 * One button of an item. The hint is its tooltip, its React key and, with `named`, its spoken
 * label, so two actions in the same place must not share a hint.
 */
interface Action {
  readonly text: ReactNode;
  readonly hint: string;
  /** What a screen reader says where the text is a symbol. */
  readonly named?: boolean;
  readonly run: () => void;
}

/**
 * The look of the first button in each place; the others take theirs from OTHER_LOOK. The order of
 * the action lists below therefore decides which button stands out.
 */
const MAIN_LOOK: Readonly<Record<ActionPlace, string>> = {
  card: controls.button,
  mini: controls.quiet,
  sheet: controls.primary,
};
const OTHER_LOOK: Readonly<Record<ActionPlace, string>> = {
  card: controls.quiet,
  mini: controls.quiet,
  sheet: controls.button,
};

/** Built-in items can only be used, and edited as a copy. */
function ItemActions({ item, place, close, notify, onDelete }: ItemActionsProps) {
  const t = useTranslate();
  const { kind, id, mine } = item;
  // Read without subscribing, so changes in the store don't draw the buttons of every card again.
  const { testInPlayer, editItem } = useAppStore.getState();
  const use = { hint: t("library.useHint"), run: () => testInPlayer(kind, id) };
  const edit = { hint: t(mine ? "library.editHint" : "library.editCopyHint"), run: () => editItem(kind, id) };
  const exportOne = {
    hint: t("library.exportOne"),
    named: true,
    run: () => {
      // What became of the file is told under the list.
      close();
      exportItems([item], notify);
    },
  };
  // Only asks for the deletion: the item goes to the screen's state, and DeleteDialog does the
  // work once the user agrees. The sheet is closed first, so the question doesn't appear on top of
  // it.
  const remove = {
    hint: t("library.deleteHint"),
    named: true,
    run: () => {
      close();
      onDelete(item);
    },
  };
  const play = `▶ ${t("library.use")}`;
  const trash = (
    <>
      <BinIcon /> {t("library.delete")}
    </>
  );
  // Gives an empty list for built-in items, so the spread adds nothing. A card then has two
  // buttons instead of four, and a small card two instead of three.
  const own = (...ownActions: readonly Action[]) => (mine ? ownActions : []);
  // The same actions in the wording of each place. Small cards leave out the export, which is
  // found in the sheet that opens from them.
  const actions: Readonly<Record<ActionPlace, readonly Action[]>> = {
    card: [
      { ...use, text: t("library.use") },
      { ...edit, text: t("library.edit") },
      ...own({ ...exportOne, text: "↥" }, { ...remove, text: trash }),
    ],
    mini: [{ ...use, text: play }, { ...edit, text: "✎", named: true }, ...own({ ...remove, text: <BinIcon /> })],
    sheet: [
      { ...use, text: play },
      { ...edit, text: t("library.edit") },
      ...own({ ...exportOne, text: t("library.exportShort") }, { ...remove, text: trash }),
    ],
  };
  return (
    <div className={classNames(styles.actions, styles[place])}>
      {place === "card" && (
        <span className={classNames(styles.badge, mine && styles.mine)}>
          {t(mine ? "library.mine" : "library.builtIn")}
        </span>
      )}
      {actions[place].map(({ text, hint, named, run }, index) => (
        <button
          key={hint}
          type="button"
          className={index === 0 ? MAIN_LOOK[place] : OTHER_LOOK[place]}
          title={hint}
          aria-label={named ? hint : undefined}
          onClick={run}
        >
          {text}
        </button>
      ))}
    </div>
  );
}

interface DeleteDialogProps {
  readonly item: CatalogueItem;
  readonly notify: Notify;
  readonly onDone: () => void;
}

/**
 * Keeps the question open until the deletion has finished or failed. Keeping the item goes
 * straight to onDone and touches nothing.
 */
function DeleteDialog({ item: { kind, id, name }, notify, onDone }: DeleteDialogProps) {
  const t = useTranslate();
  const remove = async () => {
    try {
      await (kind === "projectile" ? deleteProjectile(id) : deleteTarget(id));
      // Reached only when the deletion has succeeded; a rejected one jumps to the catch and leaves
      // the version and the list as they are.
      useAppStore.getState().bumpLibrary();
      notify(() => translate("library.deleted", { name }));
    } catch {
      notify(() => translate("storage.writeFailed"));
    }
    // Runs after success and failure alike: the question goes away in both cases, and the notice
    // tells which it was.
    onDone();
  };
  return (
    <Question
      title={t("library.deleteTitle", { name })}
      keep={t("library.cancel")}
      lose={t("library.delete")}
      onKeep={onDone}
      onLose={remove}
      dismissible
    >
      <p>{t("library.deleteBody")}</p>
      <p className={controls.note}>{t("library.exportBeforeDelete")}</p>
    </Question>
  );
}
