// A small square button with a symbol instead of words.
import type { ComponentProps, ReactNode } from "react";
import { classNames } from "./classNames";
import controls from "./controls.module.css";

interface SymbolButtonProps extends ComponentProps<"button"> {
  readonly symbol: ReactNode;
  /** Says what the symbol stands for, also to a screen reader. */
  readonly title: string;
}

export function SymbolButton({ symbol, title, className, ...attributes }: SymbolButtonProps) {
  return (
    <button
      type="button"
      className={classNames(controls.quiet, controls.square, className)}
      title={title}
      aria-label={title}
      {...attributes}
    >
      {symbol}
    </button>
  );
}
