// Lets cues be heard, frame after frame, through the sound engine of the page.
import { useEffect, useRef, useState } from "react";
import { materialName } from "../../i18n/contentTexts";
import { translate } from "../../i18n/translate";
import { MATERIAL_INDEX, MATERIALS } from "../../sim/state/materials/materials";
import { slowMotionStretch } from "../acoustics";
import { soundEngine, soundOptions } from "../engine/SoundEngine";
import { type Cue, CuePlayer, SIDE_BY_SIDE_MATERIALS, SIDE_BY_SIDE_STEP } from "./soundLabCues";

/** When the browser has decided whether sound may start, ms after the press. */
const UNLOCK_MS = 400;
/** s */
const COUNT_EVERY = 0.25;

interface Announcement {
  /** On the page's clock, s. */
  readonly at: number;
  readonly text: string;
}

/**
 * Cue starts, announcements and the frame loop all read this one clock; CuePlayer compares and
 * subtracts their times directly, so a time from another clock would start a cue at the wrong
 * moment.
 */
const pageClock = () => performance.now() / 1000;

/** `slowness` tells how many times slower than life everything passes. */
export function useLabSound(slowness: number) {
  const [player] = useState(() => new CuePlayer());
  const [status, setStatus] = useState("");
  const [voices, setVoices] = useState(0);
  const [blocked, setBlocked] = useState(false);
  const announcements = useRef<Announcement[]>([]);
  // The frame loop closes over the render that started it. Through this ref it reads the latest
  // slowness without the effect having to run again.
  const currentSlowness = useRef(slowness);
  currentSlowness.current = slowness;

  useEffect(() => {
    let request = 0;
    let countedAt = 0;
    const frame = () => {
      // Asked for first, so that the early return further down doesn't end the loop.
      request = requestAnimationFrame(frame);
      const now = pageClock();
      const stretch = soundOptions.cinema ? slowMotionStretch(currentSlowness.current) : 1;
      soundEngine.play(player.frame(now, stretch), stretch);
      // The list is in order of time, so its head is enough to look at. After a stall several may
      // be due, and the last of them stays on show.
      while (announcements.current.length > 0 && announcements.current[0].at <= now) {
        setStatus(announcements.current[0].text);
        announcements.current.shift();
      }
      // Without this limit the count of voices could render the component anew with every frame.
      if (now - countedAt <= COUNT_EVERY) return;
      countedAt = now;
      setVoices(player.activeVoices);
    };
    frame();
    return () => cancelAnimationFrame(request);
  }, [player]);

  /** Only in a gesture may sound begin. */
  const wake = () => {
    soundEngine.setPaused(false);
    soundEngine.unlock();
    setBlocked(false);
    setTimeout(() => setBlocked(!soundEngine.running), UNLOCK_MS);
  };

  return {
    status,
    voices,
    blocked,
    play(cue: Omit<Cue, "start">) {
      wake();
      setStatus(`${translate(`soundLab.${cue.kind}`)} · ${materialName(MATERIALS[cue.mat])}`);
      player.add({ ...cue, start: pageClock() });
    },
    /** Lets one material after the other be struck. */
    compare(blow: Omit<Cue, "start" | "kind" | "mat">) {
      wake();
      announcements.current = [];
      const now = pageClock();
      for (const [k, id] of SIDE_BY_SIDE_MATERIALS.entries()) {
        const mat = MATERIAL_INDEX.get(id);
        // An id without an index is skipped, but k still counts it: its gap stays and later blows
        // keep their times, the sixteenth 16.5 s after the press.
        if (mat === undefined) continue;
        const at = now + SIDE_BY_SIDE_STEP * k;
        player.add({ ...blow, kind: "impact", mat, start: at });
        announcements.current.push({
          at,
          text: translate("soundLab.playing", { name: materialName(MATERIALS[mat]) }),
        });
      }
    },
    stop() {
      // Emptied too, or the frame loop would go on writing names into the status after it was
      // cleared.
      announcements.current = [];
      soundEngine.play(player.stop());
      soundEngine.stopAll();
      setStatus("");
    },
  };
}
