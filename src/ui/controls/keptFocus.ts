// Whoever works with the keyboard keeps their place when the control under their fingers goes away.
import { type HTMLAttributes, type RefObject, useLayoutEffect, useRef } from "react";

type KeptFocus = Pick<HTMLAttributes<HTMLElement>, "tabIndex" | "onFocus" | "onBlur"> & {
  readonly ref: RefObject<HTMLDivElement | null>;
};

/** For an element round controls that come and go: it takes the focus itself when the control that had it is gone. */
export function useKeptFocus(): KeptFocus {
  const ref = useRef<HTMLDivElement>(null);
  const focused = useRef<Element | null>(null);
  useLayoutEffect(() => {
    const control = focused.current;
    // While the focus moves on from a field, the field's `change` event finds it nowhere, too.
    const gone = control && (!control.isConnected || control.matches(":disabled"));
    if (gone && document.activeElement === document.body) ref.current?.focus({ preventScroll: true });
  });
  return {
    ref,
    tabIndex: -1,
    onFocus: ({ target }) => {
      focused.current = target;
    },
    onBlur: () => {
      focused.current = null;
    },
  };
}
