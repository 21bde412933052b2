// The compiled core: the solver's hot loops over a state that lies in its memory. Every function leaves the bytes that
// the script kernel of the same job would leave. Several threads run this module over one memory, so it keeps nothing
// there: no stack, strings or static data. What it remembers between calls is a number in a global of its own.
import { relaxBonds, sweepBonds } from "./bonds";
import { buildDenseIndex, buildHashedIndex } from "./contactIndex";
import { buildStrips, solveStripsColoured } from "./contactStrips";
import { solveContacts } from "./contacts";
import { BondBlock, ContactBlock, State } from "./layout";

export function project_ranges(state: State, params: BondBlock, from: i32, to: i32): i32 {
  return relaxBonds(state, params, from, to);
}

export function solve_ranges(state: State, params: BondBlock, from: i32, to: i32): void {
  sweepBonds(state, params, from, to);
}

export function solve_contacts(state: State, params: ContactBlock): void {
  solveStripsColoured(state, params);
}

export function solve_contacts_list(state: State, params: ContactBlock): void {
  solveContacts(state, params);
}

export function contact_strips(state: State, params: ContactBlock): void {
  buildStrips(state, params);
}

export function build_dense(state: State, params: ContactBlock): i32 {
  return buildDenseIndex(state, params) ? 1 : 0;
}

export function build_hashed(state: State, params: ContactBlock): void {
  buildHashedIndex(state, params);
}
