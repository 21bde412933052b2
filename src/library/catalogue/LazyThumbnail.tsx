// The picture of a catalogue item, drawn when it is about to be seen and kept for as long as the item.
import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { Shape } from "../../scene/sceneTypes";
import { classNames } from "../../ui/controls/classNames";
import styles from "./LazyThumbnail.module.css";
import { observeNearViewport, shapesToSvgDataUrl } from "./thumbnails";

const drawings = new WeakMap<object, string>();

interface LazyThumbnailProps {
  /** What the picture is kept for: normally the definition, which changes whenever its shapes do. */
  readonly item: object;
  readonly shapes: () => readonly Shape[];
  readonly className?: string;
}

export function LazyThumbnail({ item, shapes, className }: LazyThumbnailProps) {
  const [, redraw] = useState(0);
  const placeholder = useRef<HTMLDivElement>(null);
  const drawing = drawings.get(item);
  const draw = useEffectEvent(() => {
    if (!drawings.has(item)) drawings.set(item, shapesToSvgDataUrl(shapes()));
    redraw((count) => count + 1);
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: another item waits for a drawing of its own
  useEffect(() => {
    if (drawing !== undefined || !placeholder.current) return;
    return observeNearViewport(placeholder.current, () => draw());
  }, [item, drawing]);

  const style = classNames(styles.thumbnail, className);
  if (drawing === undefined) return <div ref={placeholder} className={style} aria-hidden />;
  return <img className={style} src={drawing} alt="" aria-hidden draggable={false} decoding="async" />;
}
