// The interface's bond to the language: a component that uses one of these is drawn again when it changes.
import { useSyncExternalStore } from "react";
import { getLanguage, type LanguageId, onLanguageChange } from "./language";
import { translate } from "./translate";

export function useLanguage(): LanguageId {
  return useSyncExternalStore(onLanguageChange, getLanguage);
}

export function useTranslate(): typeof translate {
  useLanguage();
  return translate;
}
