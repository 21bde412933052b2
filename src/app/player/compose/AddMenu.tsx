// The menu of a long press or a right click on the stage: what can be added at that point.
import { type KeyboardEvent, type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useRef } from "react";
import { useTranslate } from "../../../i18n/hooks";
import { clamp } from "../../../numbers";
import { pushBackHandler } from "../../../ui/controls/backStack";
import { classNames } from "../../../ui/controls/classNames";
import controls from "../../../ui/controls/controls.module.css";
import type { AddMenuRequest, PickerRequest } from "../session/session";
import styles from "./AddMenu.module.css";

/** From the finger to the menu, pixels. */
const TOUCH_GAP = 36;
const RIGHT_BUTTON = 2;

interface MenuPlacement {
  readonly margin?: number;
  readonly gap?: number;
  /** Centred above the point, where there is room, instead of to its lower right. */
  readonly above?: boolean;
}

/** Keeps a popup inside its view, all in pixels. */
export function placeMenu(
  x: number,
  y: number,
  width: number,
  height: number,
  viewWidth: number,
  viewHeight: number,
  { margin = 8, gap = 0, above = false }: MenuPlacement = {},
): { readonly left: number; readonly top: number } {
  // Flips to the left of the point when the right side is too narrow: at x = 700 in a view of 800,
  // a menu 200 wide would need 908, so it starts at 500.
  const right = x + width + margin <= viewWidth ? x : x - width;
  const over = y - gap - height;
  const under = y + gap;
  // Each mode has a preferred side and falls back to the other. For a touch at y = 100 with a gap
  // of 36, a menu 120 high would start at -56, so it opens below, at 136. Without `above`, it
  // opens downwards unless its lower edge would pass the margin.
  const opensUp = above ? over >= margin : under + height + margin > viewHeight;
  // The inner Math.max keeps the upper limit from falling below the lower one. A menu 200 wide in
  // a view of 150 would get a limit of -58; it gets 8 instead, and sticks out at the far side
  // only.
  return {
    left: clamp(above ? x - width / 2 : right, margin, Math.max(margin, viewWidth - width - margin)),
    top: clamp(opensUp ? over : under, margin, Math.max(margin, viewHeight - height - margin)),
  };
}

type AddedKind = PickerRequest["kind"];

/**
 * The icons are function declarations further down, which exist before this line runs; as
 * constants they would not. Each kind is also part of a translation key and the name of a style,
 * so a new one needs both.
 */
const ENTRIES: readonly { readonly kind: AddedKind; readonly icon: ReactNode }[] = [
  { kind: "projectile", icon: <BulletIcon /> },
  { kind: "target", icon: <TargetIcon /> },
  { kind: "body", icon: <BodyIcon /> },
];

interface AddMenuProps {
  readonly request: AddMenuRequest;
  /** The most that a scene takes, once it holds as many. */
  readonly projectileFull: number | null;
  /**
   * Limits the bodies too, which share the count of the targets.
   */
  readonly targetFull: number | null;
  readonly onPick: (kind: AddedKind) => void;
  readonly onClose: () => void;
}

/**
 * Picking an entry only calls onPick; the menu doesn't remove itself, so its owner has to.
 */
export function AddMenu({ request, projectileFull, targetFull, onPick, onClose }: AddMenuProps) {
  const t = useTranslate();
  const menu = useRef<HTMLDivElement>(null);
  const { x, y, vw, vh, touch } = request;
  useClosing(menu, onClose);

  // A popover has no size until it is shown, so it is opened first, then measured, then placed. As
  // a layout effect, all this happens before the browser paints, and the menu isn't seen jumping.
  useLayoutEffect(() => {
    const element = menu.current;
    const stage = element?.parentElement?.getBoundingClientRect();
    if (!element || !stage) return;
    element.showPopover();
    const { offsetWidth, offsetHeight, style } = element;
    const { left, top } = placeMenu(
      x,
      y,
      offsetWidth,
      offsetHeight,
      vw,
      vh,
      touch ? { above: true, gap: TOUCH_GAP } : {},
    );
    // placeMenu reckons within the stage, but a popover is laid out against the window, so the
    // stage's own offset is added.
    style.left = `${stage.left + left}px`;
    style.top = `${stage.top + top}px`;
    // After a mouse click the arrow keys work at once. If all entries are disabled, there is
    // nothing to focus.
    if (!touch) enabledEntries(element).at(0)?.focus({ preventScroll: true });
  }, [x, y, vw, vh, touch]);

  return (
    <div
      ref={menu}
      role="menu"
      // Over everything: on a phone, the header and an open drawer lie over the stage.
      popover="manual"
      tabIndex={-1}
      aria-label={t("addMenu.label")}
      className={classNames(controls.popup, styles.menu)}
      onKeyDown={moveFocus}
      onContextMenu={(event) => event.preventDefault()}
    >
      {ENTRIES.map(({ kind, icon }) => {
        // Null means that there is room; a number both disables the entry and appears in its
        // explanation.
        const most = kind === "projectile" ? projectileFull : targetFull;
        const full = most === null ? undefined : t("addMenu.full", { n: most });
        return (
          <button
            key={kind}
            type="button"
            role="menuitem"
            className={styles.entry}
            title={full}
            disabled={most !== null}
            onClick={() => onPick(kind)}
            onPointerUp={({ button }) => {
              // The press that opened the menu may end on an entry. Some systems then ask for a context menu, which
              // this one must still be there to refuse. A disabled button is not clicked, but it does hear this.
              if (button === RIGHT_BUTTON && !full) setTimeout(onPick, 0, kind);
            }}
          >
            <span className={classNames(styles.icon, styles[kind])}>{icon}</span>
            <span>
              {t(`addMenu.${kind}`)}
              {full && <small>{full}</small>}
            </span>
          </button>
        );
      })}
    </div>
  );
}

/** Closes the menu on whatever the user does elsewhere. */
function useClosing(menu: { readonly current: HTMLElement | null }, onClose: () => void): void {
  // Calls the latest onClose without making it a dependency, so a new function from the owner
  // doesn't set up all the listeners again.
  const close = useEffectEvent(onClose);
  useEffect(() => {
    const listening = new AbortController();
    // Capturing on the window hears an event before the elements below it, even if one of them
    // stops it there.
    const early = { signal: listening.signal, capture: true };
    // Presses inside the menu must pass, or it would be closed before the click reaches its entry.
    // A target that isn't a node counts as outside.
    const closeOutside = ({ target }: Event) => {
      if (!(target instanceof Node && menu.current?.contains(target))) close();
    };
    window.addEventListener("pointerdown", closeOutside, early);
    window.addEventListener("wheel", closeOutside, { ...early, passive: true });
    window.addEventListener("resize", () => close(), early);
    // A capturing listener also hears elements in the page lose focus. Without the check, moving
    // from one entry to the next would close the menu.
    window.addEventListener("blur", ({ target }) => target === window && close(), early);
    window.addEventListener(
      "keydown",
      (event) => {
        if (event.key !== "Escape") return;
        event.preventDefault();
        // The key is used up here, so that the same Escape doesn't also close something behind the
        // menu.
        event.stopImmediatePropagation();
        close();
      },
      early,
    );
    const removeBackHandler = pushBackHandler(() => close());
    return () => {
      // One abort removes all the window listeners; the back handler has to be taken off
      // separately.
      listening.abort();
      removeBackHandler();
    };
  }, [menu]);
}

function enabledEntries(menu: Element): HTMLButtonElement[] {
  return [...menu.querySelectorAll("button")].filter(({ disabled }) => !disabled);
}

/**
 * Keeps every key pressed in the menu from handlers further out, including those it has no use for
 * itself.
 */
function moveFocus(event: KeyboardEvent<HTMLElement>): void {
  event.stopPropagation();
  const entries = enabledEntries(event.currentTarget);
  const count = entries.length;
  // -1 while no entry has the focus, for example when the menu itself has it.
  const focused = entries.findIndex((entry) => entry.matches(":focus"));
  // Tab walks through the entries in a circle, like the arrows, instead of leaving the menu.
  const key = event.key === "Tab" ? (event.shiftKey ? "ArrowUp" : "ArrowDown") : event.key;
  // With three entries, Down leads from the last (2) to 0 and Up from 0 to 2. With none focused,
  // Down gives 0 by itself, but Up needs its own case: the formula would give 1.
  const places: Readonly<Record<string, number>> = {
    ArrowDown: (focused + 1) % count,
    ArrowUp: focused < 0 ? count - 1 : (focused - 1 + count) % count,
    Home: 0,
    End: count - 1,
  };
  // Other keys have no place here and keep their usual effect, so Enter still presses the entry.
  // With no enabled entry, the places are NaN, -1 or 0, and none of them finds one.
  const entry = entries[places[key]];
  if (!entry) return;
  event.preventDefault();
  entry.focus();
}

function Icon({ children }: { readonly children: ReactNode }) {
  return (
    <svg width="16" height="16" viewBox="0 0 24 24" fill="currentColor" aria-hidden>
      {children}
    </svg>
  );
}

function BulletIcon() {
  return (
    <Icon>
      <path d="M2 7h3v10H2zM7 7h7c4.5 0 7 2.5 8.5 5-1.5 2.5-4 5-8.5 5H7z" />
    </Icon>
  );
}

/**
 * The group overrides the fill inherited from Icon; otherwise the rings would be solid discs.
 */
function TargetIcon() {
  return (
    <Icon>
      <g fill="none" stroke="currentColor" strokeWidth="2" strokeLinecap="round">
        <circle cx="12" cy="12" r="8" />
        <circle cx="12" cy="12" r="3.5" />
        <path d="M12 1.5v3M12 19.5v3M1.5 12h3M19.5 12h3" />
      </g>
    </Icon>
  );
}

function BodyIcon() {
  return (
    <Icon>
      <circle cx="12" cy="4.5" r="3" />
      <path d="M8.5 9h7a2 2 0 0 1 2 2v5h-2.5v6.5h-6V16H6.5v-5a2 2 0 0 1 2-2z" />
    </Icon>
  );
}
