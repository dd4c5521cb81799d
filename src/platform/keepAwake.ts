import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

let count = 0;

/** Keeps the screen lit until the returned function is called. */
export function keepAwake() {
  const tag = `ombri-${++count}`;
  const lit = activateKeepAwakeAsync(tag);
  return () => {
    lit.then(() => deactivateKeepAwake(tag)).catch(() => {}); // what never began needs no end
  };
}
