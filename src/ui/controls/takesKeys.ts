/** Whether keys write or choose there, so that no shortcut may take them. */
export function takesKeys(target: EventTarget | null): boolean {
  return (
    target instanceof Element &&
    target.closest('input:not([type="range"]), select, textarea, [aria-haspopup="listbox"]') !== null
  );
}
