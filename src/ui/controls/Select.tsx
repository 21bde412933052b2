// A drop-down choice: the platform's own where that serves, else a list that the program draws itself.
import { type KeyboardEvent, useEffect, useId, useLayoutEffect, useRef, useState } from "react";
import { createPortal } from "react-dom";
import { pushBackHandler } from "./backStack";
import { classNames } from "./classNames";
import controls from "./controls.module.css";
import { type ListboxPlacement, listboxMove, placeListbox } from "./listbox";
import { appRoot } from "./modal";
import styles from "./Select.module.css";

const ROW_HEIGHT = 40;
const LIST_PADDING = 8;
const MAX_LIST_HEIGHT = 320;

interface SelectOption {
  readonly value: string;
  readonly label: string;
}

interface ListboxSelectProps {
  readonly value: string;
  readonly options: readonly SelectOption[];
  readonly onChange: (value: string) => void;
  /** Marks every row with a ring, filled for the chosen one. */
  readonly dot?: boolean;
  readonly className?: string;
  readonly disabled?: boolean;
  readonly title?: string;
  /** For screen readers; the title serves when there is none. */
  readonly label?: string;
}

interface SelectProps extends ListboxSelectProps {
  /** Draws the list itself instead of leaving it to the platform. */
  readonly htmlList?: boolean;
}

export function Select({ htmlList = false, ...props }: SelectProps) {
  if (htmlList || props.dot) return <ListboxSelect {...props} />;
  const { value, options, onChange, className, disabled, title, label } = props;
  return (
    <select
      className={classNames(styles.select, className)}
      value={value}
      disabled={disabled}
      title={title}
      aria-label={label ?? title}
      onChange={(event) => onChange(event.target.value)}
    >
      {options.map((option) => (
        <option key={option.value} value={option.value}>
          {option.label}
        </option>
      ))}
    </select>
  );
}

/** The focus stays on the button; arrow keys move the active row of the open list. */
function ListboxSelect({
  value,
  options,
  onChange,
  dot = false,
  className,
  disabled = false,
  title,
  label = title,
}: ListboxSelectProps) {
  const button = useRef<HTMLButtonElement>(null);
  const activeRow = useRef<HTMLDivElement>(null);
  const id = useId();
  const [open, setOpen] = useState(false);
  const [active, setActive] = useState(-1);
  const [placement, setPlacement] = useState<ListboxPlacement | null>(null);
  const selected = options.findIndex((option) => option.value === value);

  const show = () => {
    setActive(selected);
    setOpen(true);
  };
  const choose = (index: number) => {
    setOpen(false);
    button.current?.focus();
    const option = options.at(index);
    if (index >= 0 && option && option.value !== value) onChange(option.value);
  };

  // Before the list is painted, so that it never jumps.
  useLayoutEffect(() => {
    if (!open || !button.current) return;
    const height = Math.min(ROW_HEIGHT * options.length + LIST_PADDING, MAX_LIST_HEIGHT);
    setPlacement(placeListbox(button.current.getBoundingClientRect(), height, innerWidth, innerHeight));
  }, [open, options.length]);

  useEffect(() => {
    if (!open) return;
    const close = () => setOpen(false);
    const removeBackHandler = pushBackHandler(close);
    addEventListener("resize", close);
    return () => {
      removeEventListener("resize", close);
      removeBackHandler();
    };
  }, [open]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the row moves with each of them
  useLayoutEffect(() => {
    activeRow.current?.scrollIntoView({ block: "nearest" });
  }, [open, active, placement]);

  // Enter and Space click, like on every button.
  const onKeyDown = (event: KeyboardEvent) => {
    const { key } = event;
    const next = listboxMove(key, active, options.length);
    if (!open) {
      if (key !== "ArrowDown" && key !== "ArrowUp") return;
      show();
    } else if (key === "Tab") {
      setOpen(false);
      return;
    } else if (key === "Escape") setOpen(false);
    else if (next >= 0) setActive(next);
    else return;
    event.preventDefault();
    event.stopPropagation();
  };

  return (
    <>
      <button
        ref={button}
        type="button"
        role="combobox"
        className={classNames(styles.select, className)}
        disabled={disabled}
        title={title}
        aria-label={label}
        aria-haspopup="listbox"
        aria-expanded={open}
        aria-controls={open ? id : undefined}
        aria-activedescendant={open && active >= 0 ? `${id}-${active}` : undefined}
        // Only the keyboard reaches the button while the list is open.
        onClick={() => (open ? choose(active) : show())}
        onKeyDown={onKeyDown}
      >
        <span className={styles.value}>{options[selected]?.label ?? title}</span>
        {/* As wide as its longest label, whichever is chosen. */}
        {options.map((option) => (
          <span key={option.value} className={styles.measure} aria-hidden>
            {option.label}
          </span>
        ))}
      </button>
      {open &&
        placement &&
        createPortal(
          <>
            {/* biome-ignore lint/a11y: the keyboard closes the list from the button */}
            <div className={controls.outside} onClick={() => setOpen(false)} />
            <div
              id={id}
              role="listbox"
              aria-label={label}
              className={classNames(controls.popup, styles.list)}
              style={placement}
              // A press beside the rows must not take the keys from the button.
              onMouseDown={(event) => event.preventDefault()}
            >
              {options.map((option, index) => (
                // biome-ignore lint/a11y: the keyboard chooses from the button
                <div
                  key={option.value}
                  id={`${id}-${index}`}
                  ref={index === active ? activeRow : undefined}
                  role="option"
                  aria-selected={index === selected}
                  data-active={index === active || undefined}
                  className={classNames(styles.option, dot && styles.dot)}
                  onPointerMove={() => setActive(index)}
                  onClick={() => choose(index)}
                >
                  {option.label}
                </div>
              ))}
            </div>
          </>,
          // Outside an open dialog nothing could be clicked.
          button.current?.closest("dialog") ?? appRoot(),
        )}
    </>
  );
}
