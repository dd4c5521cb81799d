import { useRef } from 'react';
import { useUnhurriedPress } from '@/kit/touch/unhurried';

/** For a button that saves: it acts once, and not for the second tap of a finger that meant what stood there before. */
export function useOnePress() {
  const unhurried = useUnhurriedPress();
  const pressed = useRef(false);
  return (act: () => void) =>
    unhurried(() => {
      if (pressed.current) return;
      pressed.current = true;
      act();
    });
}
