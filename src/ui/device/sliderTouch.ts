// A finger that scrolls may come down on a slider, which jumps to it at once. It goes back once the browser scrolls.

/** React watches the `value` of each element itself, and would take no notice of an event after a change made there. */
const setValue = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")?.set;

export function keepScrolledSliders(): void {
  let touched: { readonly slider: HTMLInputElement; readonly value: string } | null = null;
  const begin = ({ target, pointerType }: PointerEvent) => {
    const isSlider = pointerType === "touch" && target instanceof HTMLInputElement && target.type === "range";
    touched = isSlider ? { slider: target, value: target.value } : null;
  };
  const giveBack = () => {
    if (touched && touched.slider.value !== touched.value) {
      setValue?.call(touched.slider, touched.value);
      touched.slider.dispatchEvent(new Event("input", { bubbles: true }));
    }
    touched = null;
  };
  window.addEventListener("pointerdown", begin, true);
  window.addEventListener("pointercancel", giveBack, true);
}
