// Unit tests share the modules that they load: each file hands on what they all share as it found it.
import { afterAll } from "vitest";
import { listUserProjectiles, unregisterUserProjectile } from "../../content/projectiles/registry";
import { listUserTargets, unregisterUserTarget } from "../../content/targets/registry";
import { setLanguage } from "../../i18n/language";
import { useAppStore } from "./store";

afterAll(() => {
  useAppStore.setState(useAppStore.getInitialState(), true);
  setLanguage("en");
  for (const { id } of listUserTargets()) unregisterUserTarget(id);
  for (const { id } of listUserProjectiles()) unregisterUserProjectile(id);
});
