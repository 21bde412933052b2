// Whoever works with the keyboard keeps their place when the control under their fingers goes away.
import { type HTMLAttributes, type RefObject, useLayoutEffect, useRef } from "react";

type KeptFocus = Pick<HTMLAttributes<HTMLElement>, "tabIndex" | "onFocus" | "onBlur"> & {
  readonly ref: RefObject<HTMLDivElement | null>;
};

/** For an element round controls that come and go: it takes the focus itself when the control that had it is gone. */
export function useKeptFocus(): KeptFocus {
  const ref = useRef<HTMLDivElement>(null);
  const inside = useRef(false);
  useLayoutEffect(() => {
    if (inside.current && document.activeElement === document.body) ref.current?.focus({ preventScroll: true });
  });
  return {
    ref,
    tabIndex: -1,
    onFocus: () => {
      inside.current = true;
    },
    onBlur: () => {
      inside.current = false;
    },
  };
}
