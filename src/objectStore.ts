// The browser's store for what is too large for texts: the user's designs and drafts. All share one connection, so that
// what they ask for happens in the order in which they ask.
import { createStore } from "idb-keyval";

export const openStore = createStore("keyval-store", "keyval");
