// Unit tests share the modules that they load: each file hands on what the whole interface shares as it found it.
import { afterAll } from "vitest";
import { setLanguage } from "../../i18n/language";
import { useAppStore } from "./store";

afterAll(() => {
  useAppStore.setState(useAppStore.getInitialState(), true);
  setLanguage("en");
});
