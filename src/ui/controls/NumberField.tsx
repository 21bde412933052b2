// A number that counts once its entry is complete: while it is typed, the 2 of 250 is no number yet.
import { type KeyboardEvent, useEffect, useEffectEvent, useRef, useState } from "react";
import { clamp } from "../../numbers";
import { classNames } from "./classNames";
import controls from "./controls.module.css";

interface NumberFieldProps {
  readonly value: number;
  /** Entries are brought between these; an empty one counts as 0 first. */
  readonly min?: number;
  readonly max?: number;
  readonly step: number;
  readonly onChange: (value: number) => void;
  readonly label: string;
  readonly className?: string;
  readonly disabled?: boolean;
}

export function NumberField({ value, min, max, step, onChange, label, className, disabled }: NumberFieldProps) {
  const field = useRef<HTMLInputElement>(null);
  const [entry, setEntry] = useState<string | null>(null);
  const complete = useEffectEvent((text: string) => {
    if (entry === null) return;
    setEntry(null);
    onChange(clamp(Number(text), min ?? Number.NEGATIVE_INFINITY, max ?? Number.POSITIVE_INFINITY));
  });

  // React's own event of this name comes with every letter. The browser's comes when the field is left, on Enter, and
  // with every step by the arrows.
  useEffect(() => {
    const element = field.current;
    const listener = () => complete(element?.value ?? "");
    element?.addEventListener("change", listener);
    return () => element?.removeEventListener("change", listener);
  }, []);

  return (
    <input
      ref={field}
      type="number"
      className={classNames(controls.field, className)}
      aria-label={label}
      value={entry ?? value}
      min={min}
      max={max}
      step={step}
      disabled={disabled}
      onChange={({ target }) => setEntry(target.value)}
      onKeyDown={({ key }: KeyboardEvent) => {
        if (key === "Escape") setEntry(null);
      }}
    />
  );
}
