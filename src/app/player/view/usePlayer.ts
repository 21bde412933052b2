// Lets components show the player's state.
import { useStore } from "zustand";
import type { PlayerSession, PlayerState } from "../session/session";

/** The selected part of the state; the component is drawn again when that part changes. */
export function usePlayer<Selected>(session: PlayerSession, select: (state: PlayerState) => Selected): Selected {
  return useStore(session.store, select);
}
