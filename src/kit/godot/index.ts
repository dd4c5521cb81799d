import { Linking } from 'react-native';
import { setSessionFlush } from '../memory/stats';
import { readDevLink } from './dev';
import { drainInbox } from './results';

export { bootGodot, deviceTier } from './boot';
export { GodotGame } from './GodotGame';
export { resetGodotData } from './inbox';
export { drainInbox };

// A visit is booked after the results of its game, so that it counts as completed.
setSessionFlush(drainInbox);

Linking.getInitialURL().then(
  (url) => url && readDevLink(url),
  () => {},
);
Linking.addEventListener('url', ({ url }) => readDevLink(url));
