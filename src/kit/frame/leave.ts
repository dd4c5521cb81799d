import { router } from 'expo-router';
import { screenChanges } from '../touch/secondTap';

/** Back to where the user came from; a screen that was opened by a link leads to Today. */
export function leave() {
  screenChanges();
  if (router.canGoBack()) router.back();
  else router.replace('/');
}
