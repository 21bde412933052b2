// The catalogue entries that the user has marked, kept between visits.
import { useSyncExternalStore } from "react";
import { onStoredElsewhere, readStoredJson, storeJson } from "../../keyValueStore";
import type { DesignKind } from "../../ui/state/store";

const FAVOURITES_KEY = "tarvex.favorites.v1";
const MAX_FAVOURITES = 2000;
const VALID_KEY = /^(projectile|target):.{1,200}$/;

export function favouriteKey(kind: DesignKind, id: string): string {
  return `${kind}:${id}`;
}

/** What is left of a stored list. */
export function sanitizeFavourites(stored: unknown): ReadonlySet<string> {
  const keys = new Set<string>();
  if (!Array.isArray(stored)) return keys;
  for (const key of stored) {
    if (typeof key === "string" && VALID_KEY.test(key)) keys.add(key);
    if (keys.size === MAX_FAVOURITES) break;
  }
  return keys;
}

/** Null until somebody asks for what is stored. */
let favourites: ReadonlySet<string> | null = null;
const listeners = new Set<() => void>();

/** In the order of marking; every change gives another set. */
export function getFavourites(): ReadonlySet<string> {
  favourites ??= sanitizeFavourites(readStoredJson(FAVOURITES_KEY));
  return favourites;
}

function changeFavourites(keys: ReadonlySet<string> | null): void {
  favourites = keys;
  for (const listener of listeners) listener();
}

onStoredElsewhere(FAVOURITES_KEY, () => changeFavourites(null));

export function toggleFavourite(kind: DesignKind, id: string): void {
  const key = favouriteKey(kind, id);
  const keys = new Set(getFavourites());
  if (!keys.delete(key) && keys.size < MAX_FAVOURITES) keys.add(key);
  storeJson(FAVOURITES_KEY, [...keys]);
  changeFavourites(keys);
}

/** Calls the listener after every change; the result ends that. */
export function subscribeFavourites(listener: () => void): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

export function useFavourites(): ReadonlySet<string> {
  return useSyncExternalStore(subscribeFavourites, getFavourites);
}
