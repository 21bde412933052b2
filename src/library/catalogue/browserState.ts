// What the catalogue browser shows and remembers: the chosen kind, group and search, and what they leave of the list.
import { useDeferredValue, useEffect, useMemo, useState } from "react";
import { groupName } from "../../i18n/contentTexts";
import { useLanguage } from "../../i18n/hooks";
import { getLocale } from "../../i18n/language";
import type { DesignKind } from "../../ui/state/store";
import { foldForSearch } from "../searchText";
import { type CatalogueItem, catalogueItems, groupOrderIndex, MINE_GROUP } from "./catalogueItems";
import { favouriteKey, useFavourites } from "./favourites";

/** Every kind, or every group. */
export const ALL = "all";
/** The group of the marked items. */
export const FAVOURITES_GROUP = "favorites";

export type ShownKind = typeof ALL | DesignKind;

interface Filter {
  readonly kind: ShownKind;
  readonly group: string;
  /** As typed. */
  readonly search: string;
}

export interface GroupChip {
  readonly id: string;
  readonly label: string;
  readonly count: number;
}

export function isFavourite({ kind, id }: CatalogueItem, favourites: ReadonlySet<string>): boolean {
  return favourites.has(favouriteKey(kind, id));
}

function itemsOfKind(items: readonly CatalogueItem[], kind: ShownKind): readonly CatalogueItem[] {
  return kind === ALL ? items : items.filter((item) => item.kind === kind);
}

/** The groups that hold any of the items, the marked ones first; the user's own group is always there. */
export function groupChips(items: readonly CatalogueItem[], favourites: ReadonlySet<string>): GroupChip[] {
  const counts = new Map([[MINE_GROUP, 0]]);
  for (const { group } of items) counts.set(group, (counts.get(group) ?? 0) + 1);
  const chips = Array.from(counts, ([id, count]) => ({ id, label: groupName(id), count }));
  chips.sort((a, b) => groupOrderIndex(a.id) - groupOrderIndex(b.id) || a.label.localeCompare(b.label, getLocale()));
  const marked = items.filter((item) => isFavourite(item, favourites)).length;
  if (marked > 0) chips.unshift({ id: FAVOURITES_GROUP, label: groupName(FAVOURITES_GROUP), count: marked });
  return chips;
}

/** What the filter leaves, the marked items first. */
export function visibleItems(
  items: readonly CatalogueItem[],
  { group, search }: Pick<Filter, "group" | "search">,
  favourites: ReadonlySet<string>,
): CatalogueItem[] {
  const query = foldForSearch(search.trim());
  const marked: CatalogueItem[] = [];
  const others: CatalogueItem[] = [];
  for (const item of items) {
    if (!item.search.includes(query)) continue;
    const favourite = isFavourite(item, favourites);
    if (group === ALL || group === item.group || (group === FAVOURITES_GROUP && favourite)) {
      (favourite ? marked : others).push(item);
    }
  }
  return [...marked, ...others];
}

interface BrowserMemory {
  /** Null until the user has changed it: an editor for rounds and one for targets share a use, not where it starts. */
  filter: Pick<Filter, "kind" | "group"> | null;
  /** Offsets of the list by kind and group. */
  readonly scroll: Map<string, number>;
}

/** Where each use of the browser was left, for as long as the page lives. */
const browserMemory = new Map<string, BrowserMemory>();

function recall(key: string): BrowserMemory {
  let memory = browserMemory.get(key);
  if (!memory) {
    memory = { filter: null, scroll: new Map() };
    browserMemory.set(key, memory);
  }
  return memory;
}

/** More than any window shows. */
const FIRST_CARDS = 24;

export interface ShownList {
  readonly items: readonly CatalogueItem[];
  /** What the offset of the list is remembered under; null while a search thins it out. */
  readonly place: string | null;
}

export interface BrowserUse {
  readonly kinds: readonly DesignKind[];
  /** The kind that is shown first when there are two; all of them when absent. */
  readonly initialKind?: ShownKind;
  /** All groups when absent. */
  readonly initialGroup?: string;
  /** Grows with every change of the user's designs. */
  readonly libraryVersion: number;
  /** Every new value but 0 leads to the user's own items. */
  readonly showMine?: number;
}

export function useBrowserState(use: BrowserUse, picking: boolean) {
  const { initialKind = ALL, initialGroup, libraryVersion, showMine = 0 } = use;
  const kinds = use.kinds.join("+");
  /** Everything that the browser lists. */
  const everyKind = use.kinds.length > 1 ? ALL : use.kinds[0];
  const key = [picking ? "pick" : "screen", kinds, ...(initialGroup ? [initialGroup] : [])].join(":");
  const [memory] = useState(() => recall(key));
  const startKind = use.kinds.length > 1 ? initialKind : everyKind;
  const startGroup = initialGroup ?? ALL;
  const [filter, setFilter] = useState<Filter>({
    ...(memory.filter ?? { kind: startKind, group: startGroup }),
    search: "",
  });
  const change = (changes: Partial<Filter>) => setFilter((before) => ({ ...before, ...changes }));
  const { kind, group } = filter;

  const language = useLanguage();
  const favourites = useFavourites();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the registries and the texts change with these
  const items = useMemo(() => catalogueItems(use.kinds), [kinds, libraryVersion, language]);
  const kindItems = useMemo(() => itemsOfKind(items, kind), [items, kind]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the labels follow the language
  const chips = useMemo(() => groupChips(kindItems, favourites), [kindItems, favourites, language]);

  useEffect(() => {
    if (memory.filter || kind !== startKind || group !== startGroup) memory.filter = { kind, group };
  }, [memory, kind, group, startKind, startGroup]);

  const favouritesGone = group === FAVOURITES_GROUP && chips[0].id !== FAVOURITES_GROUP;
  if (favouritesGone) change({ group: ALL });

  useEffect(() => {
    if (showMine !== 0) setFilter({ kind: everyKind, group: MINE_GROUP, search: "" });
  }, [showMine, everyKind]);

  const { search } = filter;
  const list = useMemo<ShownList>(
    () => ({
      items: visibleItems(kindItems, { group, search }, favourites),
      place: search.trim() ? null : `${kind}|${group}`,
    }),
    [kindItems, kind, group, search, favourites],
  );
  // Hundreds of cards take their time, and neither typing nor opening waits for them: the first ones come at once.
  const scrolled = list.place !== null && memory.scroll.get(list.place);
  const shown = useDeferredValue(list, scrolled ? list : { ...list, items: list.items.slice(0, FIRST_CARDS) });

  return {
    filter,
    change,
    everyKind,
    kindCount: kindItems.length,
    chips,
    favourites,
    shown,
    scrollMemory: memory.scroll,
  };
}
