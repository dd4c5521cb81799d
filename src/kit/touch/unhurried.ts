import { useEffect, useState } from 'react';
import { HURRIED_MS } from './gate';

/** The `pointerEvents` of what has just appeared: the second tap of a hurried finger was meant for what stood there before. */
export function useUnhurried() {
  const [pointerEvents, setPointerEvents] = useState<'none' | 'auto'>('none');
  useEffect(() => {
    const timer = setTimeout(() => setPointerEvents('auto'), HURRIED_MS);
    return () => clearTimeout(timer);
  }, []);
  return pointerEvents;
}

/** The same for single buttons, where others must answer at once: `onPress={unhurried(close)}`. */
export function useUnhurriedPress() {
  const [appearedAt] = useState(() => performance.now());
  return (act: () => void) => () => {
    if (performance.now() - appearedAt > HURRIED_MS) act();
  };
}
