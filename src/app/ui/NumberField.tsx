// A number that counts once its entry is complete: while it is typed, the 2 of 250 is no number yet.
import { type KeyboardEvent, useState } from "react";
import { classNames } from "./classNames";
import controls from "./controls.module.css";

interface NumberFieldProps {
  readonly value: number;
  /** Entries are brought between these; an empty one counts as the least. */
  readonly min: number;
  readonly max: number;
  readonly step: number;
  readonly onChange: (value: number) => void;
  readonly label: string;
  readonly className?: string;
  readonly disabled?: boolean;
}

export function NumberField({ value, min, max, step, onChange, label, className, disabled }: NumberFieldProps) {
  const [entry, setEntry] = useState<string | null>(null);
  const complete = () => {
    if (entry === null) return;
    setEntry(null);
    onChange(Math.min(max, Math.max(min, Number(entry || min))));
  };
  const onKeyDown = ({ key }: KeyboardEvent) => {
    if (key === "Enter") complete();
    if (key === "Escape") setEntry(null);
  };
  return (
    <input
      type="number"
      className={classNames(controls.field, className)}
      aria-label={label}
      value={entry ?? value}
      min={min}
      max={max}
      step={step}
      disabled={disabled}
      onChange={({ target }) => setEntry(target.value)}
      onKeyDown={onKeyDown}
      onBlur={complete}
    />
  );
}
