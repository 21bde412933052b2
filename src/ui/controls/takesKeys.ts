const TEXT_FIELD = 'input:not([type="range"], [type="checkbox"], [type="radio"]), textarea';
const OPEN_LIST = '[aria-haspopup="listbox"][aria-expanded="true"]';

/** Whether text is typed there or a list is open, so that no shortcut may take the keys. */
export function takesKeys(target: EventTarget | null): boolean {
  return target instanceof Element && target.matches(`${TEXT_FIELD}, ${OPEN_LIST}`);
}
