import { router } from 'expo-router';

/** Back to where the user came from; a screen that was opened by a link leads to Today. */
export function leave() {
  if (router.canGoBack()) router.back();
  else router.replace('/');
}
