// The Portuguese interface texts: none yet, the English ones show.
import type { UiStringTable } from "../tables";

export const UI_STRINGS_PT: UiStringTable = {};
