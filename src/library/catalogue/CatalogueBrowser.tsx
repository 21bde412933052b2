// The one searchable view of the catalogue: the library's screen, and a picker wherever an item must be chosen.
// Wide windows show full cards under a header; narrow ones small cards, with a drawer for the filters and a sheet for
// the details.
import { memo, type ReactNode, useLayoutEffect, useRef, useState } from "react";
import { groupName } from "../../i18n/contentTexts";
import { useTranslate } from "../../i18n/hooks";
import type { TextKey } from "../../i18n/translate";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { firstFocus, Modal } from "../../ui/controls/modal";
import { PanelHeader } from "../../ui/controls/PanelHeader";
import { SearchField } from "../../ui/controls/SearchField";
import { SymbolButton } from "../../ui/controls/SymbolButton";
import { useDesktopLayout } from "../../ui/device/layout";
import type { DesignKind } from "../../ui/state/store";
import {
  ALL,
  type BrowserUse,
  FAVOURITES_GROUP,
  type GroupChip,
  isFavourite,
  type ShownKind,
  type ShownList,
  useBrowserState,
} from "./browserState";
import styles from "./CatalogueBrowser.module.css";
import { FavouriteButton, ProjectileCard, ProjectileMiniCard, TargetCard, TargetMiniCard } from "./cards";
import { type CatalogueItem, MINE_GROUP } from "./catalogueItems";

/** Where the actions of an item stand: under a full card, under a small one, or at the foot of the detail sheet. */
export type ActionPlace = "card" | "mini" | "sheet";

/**
 * Kind and id belong together: the list compares both and builds its keys from both, so a target
 * and a projectile with equal ids are told apart.
 */
interface SelectedItem {
  readonly kind: DesignKind;
  readonly id: string;
}

/**
 * The fields from BrowserUse, among them the kinds, feed useBrowserState; those added here decide
 * what is drawn and what a press on a card does.
 */
interface CatalogueBrowserProps extends BrowserUse {
  /** Makes it a picker. */
  readonly onPick?: (item: CatalogueItem) => void;
  /**
   * Only marks a card. The browser doesn't change it after a pick; that is up to the owner.
   */
  readonly selected?: SelectedItem | null;
  /** `close` closes the detail sheet. */
  readonly actions?: (item: CatalogueItem, place: ActionPlace, close: () => void) => ReactNode;
  /** More controls: in the header, or in the filter drawer where there is one. */
  readonly tools?: ReactNode;
  /**
   * A finished text, not a number; it is shown as it comes.
   */
  readonly count?: string;
  readonly title?: string;
  /** Shows a button that closes the browser. The dialog round it hears the Escape key. */
  readonly onClose?: () => void;
  /** One control that stays in the header of every layout. */
  readonly headerTool?: ReactNode;
}

const KIND_LABELS: Readonly<Record<ShownKind, TextKey>> = {
  all: "library.all",
  target: "library.targets",
  projectile: "library.projectiles",
};

/**
 * The close function for actions under a card, where no sheet is open. Being one constant
 * function, it gives the actions the same argument each time.
 */
function nothing(): void {}

/**
 * Keeps the filter in useBrowserState and hands the result to two halves: the header changes the
 * filter through state.change, and CardList draws state.shown. Both layouts use the same state, so
 * a search or a chosen group survives when the window changes its width.
 */
export function CatalogueBrowser(props: CatalogueBrowserProps) {
  const t = useTranslate();
  const wide = useDesktopLayout();
  const state = useBrowserState(props, props.onPick !== undefined);
  // The item in the detail sheet. Only a narrow browser without onPick sets it, since a picker's
  // press picks instead of opening. If the window grows wide the sheet is hidden but the item is
  // kept, so it shows again once the window is narrow.
  const [opened, setOpened] = useState<CatalogueItem | null>(null);
  const { actions, onPick, selected } = props;
  // Two different components, so a change of layout mounts a new header: an open filter drawer is
  // gone afterwards, while the filter itself lives in `state` and stays.
  const Header = wide ? WideHeader : NarrowHeader;
  return (
    <div className={styles.browser}>
      <Header {...props} state={state} />
      <CardList
        list={state.shown}
        favourites={state.favourites}
        wide={wide}
        scrollMemory={state.scrollMemory}
        selectedKind={selected?.kind}
        selectedId={selected?.id}
        actions={actions}
        onPick={onPick}
        onOpen={setOpened}
      />
      {opened && !wide && (
        <Modal className={styles.sheet} label={opened.name} onCancel={() => setOpened(null)}>
          <div className={styles.sheetCard}>
            <ItemCard item={opened} />
          </div>
          <SymbolButton
            className={styles.sheetClose}
            symbol="✕"
            title={t("library.close")}
            onClick={() => setOpened(null)}
          />
          {actions && <div className={styles.sheetActions}>{actions(opened, "sheet", () => setOpened(null))}</div>}
        </Modal>
      )}
    </div>
  );
}

/**
 * The type follows from what useBrowserState returns, so a change there reaches all the header's
 * parts without a second declaration.
 */
interface HeaderProps extends CatalogueBrowserProps {
  readonly state: ReturnType<typeof useBrowserState>;
}

/**
 * The ref marks the field as the first focus. Only the wide picker asks for it: the narrow header
 * passes false, and the library's tab has no onPick.
 */
function Search({ state, focused }: { readonly state: HeaderProps["state"]; readonly focused: boolean }) {
  const t = useTranslate();
  return (
    <SearchField
      ref={focused ? firstFocus : undefined}
      className={styles.search}
      label={t("library.search")}
      text={state.filter.search}
      onChange={(search) => state.change({ search })}
    />
  );
}

/**
 * Choosing a kind also sets the group back to ALL, because a group chosen under the former kind
 * could leave the list empty under the new one.
 */
function KindTabs({ kinds, state }: Pick<HeaderProps, "kinds" | "state">) {
  const t = useTranslate();
  // With one kind there is nothing to choose. Two kinds give three buttons, as ALL comes first.
  if (kinds.length < 2) return null;
  return (
    <div className={controls.segments}>
      {([ALL, ...kinds] as const).map((kind) => (
        <button
          key={kind}
          type="button"
          aria-pressed={kind === state.filter.kind}
          onClick={() => state.change({ kind, group: ALL })}
        >
          {t(KIND_LABELS[kind])}
        </button>
      ))}
    </div>
  );
}

/** The user's own items and the marked ones have colours of their own. */
function groupTone(group: string): string | false {
  if (group === MINE_GROUP) return styles.mine;
  // Other groups give false, which adds no class.
  return group === FAVOURITES_GROUP && styles.favourite;
}

interface ChipsProps {
  readonly state: HeaderProps["state"];
  readonly onChoose?: () => void;
}

/**
 * Puts a chip for ALL before the groups, with kindCount as its number. Exactly the chip whose id
 * equals filter.group is pressed, so this first one shows that no group is chosen.
 */
function Chips({ state: { filter, chips, kindCount, change }, onChoose }: ChipsProps) {
  const t = useTranslate();
  const every: GroupChip = { id: ALL, label: t("library.allChip"), count: kindCount };
  return [every, ...chips].map(({ id, label, count }) => (
    <button
      key={id}
      type="button"
      className={classNames(styles.chip, groupTone(id))}
      aria-pressed={id === filter.group}
      onClick={() => {
        // The filter changes first, then onChoose runs. In the drawer that closes it over a list
        // already filtered; the wide header passes no onChoose.
        change({ group: id });
        onChoose?.();
      }}
    >
      {label} <small>{count}</small>
    </button>
  ));
}

function WideHeader({ title, kinds, tools, count, headerTool, onPick, onClose, state }: HeaderProps) {
  const t = useTranslate();
  return (
    <div className={classNames(styles.header, styles.chipped)}>
      {title && <h2 className={controls.title}>{title}</h2>}
      <Search state={state} focused={onPick !== undefined} />
      <KindTabs kinds={kinds} state={state} />
      {tools}
      <div className={styles.chips}>
        <Chips state={state} />
      </div>
      <div className={styles.end}>
        {count && <span className={classNames(controls.note, controls.numeric)}>{count}</span>}
        {headerTool}
        {onClose && (
          <button type="button" className={controls.button} onClick={onClose}>
            {t("library.close")}
          </button>
        )}
      </div>
    </div>
  );
}

/**
 * Has room for the filter button and the search only; title, kinds, tools and count are passed on
 * with the props and appear in the drawer.
 */
function NarrowHeader(props: HeaderProps) {
  const t = useTranslate();
  const { headerTool, onClose, state } = props;
  const [open, setOpen] = useState(false);
  const { kind, group } = state.filter;
  // Compared with state.everyKind, not with ALL: the kind that the browser counts as unfiltered
  // must not light up the button.
  const kindChosen = kind !== state.everyKind;
  // The button names the narrowest filter in force. A chosen group shows its own name, whatever
  // the kind; with the group ALL and the kind "target" it shows the label of the targets; with
  // neither it shows the general word for filters.
  const label = group === ALL ? t(kindChosen ? KIND_LABELS[kind] : "library.filters") : groupName(group);
  return (
    <div className={styles.header}>
      <button
        type="button"
        className={classNames(
          controls.button,
          styles.filters,
          (kindChosen || group !== ALL) && styles.active,
          groupTone(group),
        )}
        aria-haspopup="dialog"
        onClick={() => setOpen(true)}
      >
        <span aria-hidden>☰</span> <span>{label}</span>
      </button>
      <Search state={state} focused={false} />
      {onClose && (
        <div className={styles.end}>
          {headerTool}
          <SymbolButton symbol="✕" title={t("library.close")} onClick={onClose} />
        </div>
      )}
      {open && <FilterDrawer {...props} onDone={() => setOpen(false)} />}
    </div>
  );
}

/**
 * A chip or a click on a tool closes the drawer, while the kind tabs leave it open, so that a kind
 * and then one of its groups can be chosen in one visit. The click on a tool reaches the div by
 * bubbling, after the tool's own handler has run.
 */
function FilterDrawer({ title, kinds, tools, count, state, onDone }: HeaderProps & { readonly onDone: () => void }) {
  const t = useTranslate();
  return (
    <Modal className={styles.drawer} label={t("library.filters")} onCancel={onDone}>
      <PanelHeader title={title ?? t("library.filters")} close={t("library.filtersClose")} onClose={onDone} />
      {kinds.length > 1 && (
        <section>
          <h3 className={controls.heading}>{t("library.show")}</h3>
          <KindTabs kinds={kinds} state={state} />
        </section>
      )}
      <section>
        <h3 className={controls.heading}>{t("library.categories")}</h3>
        <div className={styles.rows}>
          <Chips state={state} onChoose={onDone} />
        </div>
      </section>
      {tools && (
        <section>
          <h3 className={controls.heading}>{t("library.files")}</h3>
          {/* What a tool does or tells is seen in the list and under it.
              biome-ignore lint/a11y/noStaticElementInteractions: it only hears the clicks of the tools in it
              biome-ignore lint/a11y/useKeyWithClickEvents: keys click the tools too */}
          <div className={styles.drawerTools} onClick={onDone}>
            {tools}
          </div>
        </section>
      )}
      {count && <p className={classNames(controls.note, controls.numeric)}>{count}</p>}
    </Modal>
  );
}

interface CardListProps extends Pick<CatalogueBrowserProps, "actions" | "onPick"> {
  readonly list: ShownList;
  readonly favourites: ReadonlySet<string>;
  readonly wide: boolean;
  /**
   * Written in place with each scroll. As the map stays the same object, remembering a position
   * draws nothing again.
   */
  readonly scrollMemory: Map<string, number>;
  /**
   * The selection comes as two plain strings because memo compares props by identity:
   * CataloguePicker builds a new `selected` object on each drawing, which would count as a change.
   */
  readonly selectedKind?: DesignKind;
  readonly selectedId?: string;
  readonly onOpen: (item: CatalogueItem) => void;
}

/**
 * Drawn again only when a prop changes, so opening a sheet leaves the cards alone. This needs
 * `actions` to keep its identity, which LibraryScreen ensures with useCallback. The rest in
 * `press` is actions, onPick and onOpen, handed on to each cell.
 */
const CardList = memo(function CardList(props: CardListProps) {
  const { list, favourites, wide, scrollMemory, selectedKind, selectedId, ...press } = props;
  const { items, place } = list;
  const t = useTranslate();
  const scroller = useRef<HTMLDivElement>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another layout has another height
  useLayoutEffect(() => {
    // A layout effect runs before the browser paints, so the list appears at its remembered
    // position instead of jumping there.
    const element = scroller.current;
    // A null place has no remembered position: nothing is restored here, and the scroll handler
    // stores nothing.
    if (!element || place === null) return;
    const top = scrollMemory.get(place) ?? 0;
    element.scrollTop = top;
    // The list may not have had its full height yet.
    const frame = requestAnimationFrame(() => {
      // If 1200 is wanted but the list can scroll only to 800 so far, the browser stops at 800,
      // and the difference of 400 leads to a second try here. A difference of up to one pixel is
      // let pass, as scrollTop may come back rounded. `top` is the value read before, since a
      // scroll event may have overwritten the map meanwhile.
      if (Math.abs(element.scrollTop - top) > 1) element.scrollTop = top;
    });
    // Without this, a frame asked for by the former place could still move the list of the new
    // one.
    return () => cancelAnimationFrame(frame);
  }, [place, scrollMemory, wide]);

  return (
    <div
      ref={scroller}
      className={styles.list}
      onScroll={(event) => {
        if (place !== null) scrollMemory.set(place, event.currentTarget.scrollTop);
      }}
    >
      {items.length === 0 && <p className={styles.nothing}>{t("library.nothing")}</p>}
      <ul className={classNames(styles.grid, !wide && styles.small, press.actions && styles.acting)}>
        {items.map((item) => (
          <CardCell
            key={`${item.kind}:${item.id}`}
            item={item}
            wide={wide}
            favourite={isFavourite(item, favourites)}
            selected={item.kind === selectedKind && item.id === selectedId}
            {...press}
          />
        ))}
      </ul>
    </div>
  );
});

/**
 * The full card, used in the wide list and in the narrow layout's detail sheet.
 */
function ItemCard({ item }: { readonly item: CatalogueItem }) {
  return item.kind === "target" ? <TargetCard def={item.target} /> : <ProjectileCard def={item.projectile} />;
}

function ItemMiniCard({ item }: { readonly item: CatalogueItem }) {
  return item.kind === "target" ? <TargetMiniCard def={item.target} /> : <ProjectileMiniCard def={item.projectile} />;
}

interface CardCellProps extends Pick<CardListProps, "actions" | "onPick" | "onOpen" | "wide"> {
  readonly item: CatalogueItem;
  readonly favourite: boolean;
  readonly selected: boolean;
}

/**
 * Gets `favourite` and `selected` as booleans rather than the whole set and selection, so marking
 * one item draws only the cells whose own value changes.
 */
const CardCell = memo(function CardCell(props: CardCellProps) {
  const { item, favourite, selected, wide, actions, onPick, onOpen } = props;
  const t = useTranslate();
  // Picking comes before opening in both layouts. Without onPick a narrow card opens the sheet,
  // and a wide one gets null and becomes a plain div, as it shows the full card already.
  // aria-pressed is left undefined without onPick, so a card that opens a sheet isn't announced as
  // a toggle.
  const press = onPick ?? (wide ? null : onOpen);
  const card = wide ? <ItemCard item={item} /> : <ItemMiniCard item={item} />;
  // The favourite button and the actions stand beside the card's button, not in it: buttons must
  // not be nested, and a click on them must not count as a press on the card.
  return (
    <li className={classNames(styles.cell, selected && styles.selected, !wide && item.mine && styles.own)}>
      {press ? (
        <button
          type="button"
          className={styles.card}
          aria-label={item.name}
          aria-pressed={onPick && selected}
          onClick={() => press(item)}
        >
          {card}
        </button>
      ) : (
        <div className={styles.card}>{card}</div>
      )}
      {!wide && item.mine && <span className={styles.ownBadge}>{t("library.mine")}</span>}
      <FavouriteButton item={item} on={favourite} big={wide} />
      {actions?.(item, wide ? "card" : "mini", nothing)}
    </li>
  );
});
