import { Linking } from 'react-native';
import { markOpenSource, trackAppOpen } from '@/kit/memory/events';
import { onForegroundChange } from '@/platform/foreground';

const markLink = (url: string) => markOpenSource(url.includes('from=widget') ? 'widget' : 'deeplink');

/** Links that only start the app: the development client's own, and the front door of the page in a browser. */
const STARTS_ONLY = /expo-development-client|^https?:\/\/[^/]*\/?$/;

/** Logs each time the app is opened, and what opened it. */
export function watchOpens() {
  trackAppOpen(true);
  Linking.getInitialURL()
    .then((url) => url && !STARTS_ONLY.test(url) && markLink(url))
    .catch(() => {});
  const links = Linking.addEventListener('url', ({ url }) => markLink(url));

  let away = false;
  const stopWatching = onForegroundChange((state) => {
    if (state === 'background') away = true;
    else if (state === 'active' && away) {
      away = false;
      trackAppOpen(false);
    }
  });
  return () => {
    links.remove();
    stopWatching();
  };
}
