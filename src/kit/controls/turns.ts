/** A sheet that wants to stand on the screen. */
export type Guest = { enter(): void; askToLeave(): void };

let inside: Guest | undefined;
let waiting: Guest[] = [];

/** One sheet at a time: who comes while another is there asks that one to close, and enters when it has gone. */
export function comeIn(guest: Guest) {
  if (inside === guest) return; // it was just going
  if (inside) {
    waiting.push(guest);
    inside.askToLeave();
  } else {
    inside = guest;
    guest.enter();
  }
}

export function stopWaiting(guest: Guest) {
  waiting = waiting.filter((other) => other !== guest);
}

export function goOut(guest: Guest) {
  stopWaiting(guest);
  if (inside !== guest) return;
  inside = waiting.shift();
  inside?.enter();
}

/** Asks the sheet that stands there to close. */
export const clearAway = () => inside?.askToLeave();
