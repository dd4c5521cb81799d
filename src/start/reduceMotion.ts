import { AccessibilityInfo } from 'react-native';
import { useSettings } from '@/kit';

/** Takes over the phone's wish for less motion, until the user chooses in the app. It never brings motion back by itself. */
export function followOsReduceMotion(system: boolean) {
  const { reduceMotion, reduceMotionByUser } = useSettings.getState();
  const decided = reduceMotionByUser ?? reduceMotion;
  if (!decided && reduceMotion !== system) useSettings.setState({ reduceMotion: system });
}

export function watchReduceMotion() {
  let here = true;
  const follow = (system: boolean) => here && followOsReduceMotion(system);
  const stopWaiting = useSettings.persist.onLoaded(() => {
    AccessibilityInfo.isReduceMotionEnabled().then(follow, () => {});
  });
  const changes = AccessibilityInfo.addEventListener('reduceMotionChanged', (system) => {
    if (useSettings.persist.hasLoaded()) follow(system);
  });
  return () => {
    here = false;
    stopWaiting();
    changes.remove();
  };
}
