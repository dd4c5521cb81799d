import { router } from 'expo-router';
import { useEffect } from 'react';
import { markOpenSource } from '@/kit/memory/events';
import { onQuickAction, type QuickAction, setQuickActions } from '@/platform/quickActions';

const QUICK_ACTIONS: readonly QuickAction[] = [
  { id: 'calm', title: 'Calm now', subtitle: 'A one-minute reset', href: '/play/sos-calm' },
  { id: 'pop', title: 'Pop bubbles', href: '/play/bubble-wrap' },
  { id: 'sleep', title: 'Sleep sounds', href: '/sounds' },
];

/** Puts shortcuts on the app's icon and leads a chosen one to its screen. */
export function useOmbriQuickActions() {
  useEffect(() => {
    setQuickActions(QUICK_ACTIONS);
    let here = true;
    const stop = onQuickAction((href) => {
      markOpenSource('quick_action');
      // The stack takes no route before the turn in which it mounts has ended.
      setTimeout(() => here && router.navigate(href as '/sounds'));
    });
    return () => {
      here = false;
      stop();
    };
  }, []);
}
