// Start-up of the page. The modules have loaded by now: the device is known, the settings are read, and so is what the
// last run left behind.
import { createRoot } from "react-dom/client";
import { followIsland } from "../ui/device/island";
import { IS_ANDROID_APP, IS_IOS_APP } from "../ui/device/platform";
import { keepScrolledSliders } from "../ui/device/sliderTouch";
import { markUnfinished } from "../ui/device/startMarker";
import { App } from "./App";
import { registerServiceWorker } from "./offline/registration";
import "../ui/controls/theme.css";

function settleOnIphone(): void {
  document.documentElement.classList.add("ios-app");
  try {
    followIsland();
    globalThis.TarvexPlugins?.SystemBars.hide().catch(() => {});
  } catch {
    // The page only looks a little less at home.
  }
}

/** The service worker reloads a page that asked for a password under an address of its own. */
function tidyAddress(): void {
  const url = new URL(location.href);
  if (!url.searchParams.has("auth-retry")) return;
  url.searchParams.delete("auth-retry");
  history.replaceState(history.state, "", url);
}

markUnfinished("boot");
if (IS_IOS_APP) settleOnIphone();
if (IS_ANDROID_APP) document.documentElement.classList.add("android-app");
tidyAddress();
registerServiceWorker();
keepScrolledSliders();

const root = document.getElementById("root");
if (!root) throw new Error("Tarvex: the page has no root element");
createRoot(root).render(<App />);
