/*
 * Draws a search box that holds no text itself: every edit goes out through `onChange`, and shows
 * only once the parent passes it back as `text`.
 */
import type { Ref } from "react";
import { classNames } from "./classNames";
import controls from "./controls.module.css";

interface SearchFieldProps {
  /**
   * Placeholder and accessible name in one, as the placeholder vanishes once something is typed.
   */
  readonly label: string;
  readonly text: string;
  readonly onChange: (text: string) => void;
  readonly className?: string;
  readonly ref?: Ref<HTMLInputElement>;
}

export function SearchField({ label, text, onChange, className, ref }: SearchFieldProps) {
  return (
    <input
      ref={ref}
      type="search"
      className={classNames(controls.field, className)}
      placeholder={label}
      aria-label={label}
      value={text}
      onChange={({ target }) => onChange(target.value)}
    />
  );
}
