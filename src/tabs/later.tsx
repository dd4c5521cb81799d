import { useIsFocused } from 'expo-router';
import { type ComponentType, createElement, type ReactElement, startTransition, useEffect, useState } from 'react';

/** Milliseconds until the first of the tabs that nobody has opened gets ready, and from one to the next. */
const FIRST = 1_000;
const NEXT = 400;

let turns = 0;

function Later({ screen }: { screen: () => ComponentType }) {
  const focused = useIsFocused();
  const [turn] = useState(() => turns++);
  const [shown, setShown] = useState<ReactElement>();
  if (focused && !shown) setShown(createElement(screen()));

  useEffect(() => {
    let idle: number | undefined;
    const getReady = () => startTransition(() => setShown((already) => already ?? createElement(screen())));
    const wait = () => {
      idle = requestIdleCallback(getReady, { timeout: 2_000 });
    };
    const timer = setTimeout(wait, FIRST + turn * NEXT);
    return () => {
      clearTimeout(timer);
      if (idle !== undefined) cancelIdleCallback(idle); // a phone fails at anything but a handle that it gave
    };
  }, [screen, turn]);

  return shown;
}

/**
 * A tab's screen that comes when it is first opened, or when the phone has nothing better to do. Android's tab bar would have
 * all five made before the first can be seen, which takes two thirds of the start.
 */
export const later = (screen: () => ComponentType) => () => <Later screen={screen} />;
