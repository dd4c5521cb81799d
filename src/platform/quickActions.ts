import type { Action } from 'expo-quick-actions';

/** A shortcut on the app's icon. `id` also names its picture among the app's resources. */
export type QuickAction = { id: string; title: string; subtitle?: string; href: string };

/**
 * The package reads the shortcut that started the app as soon as it is loaded. The home-screen widget may have loaded all
 * this code long before the app was opened, so it has to wait for a screen.
 */
const load = () => require('expo-quick-actions') as typeof import('expo-quick-actions');

export function setQuickActions(actions: readonly QuickAction[]) {
  const items = actions.map(({ id, title, subtitle, href }) => ({ id, title, subtitle, icon: id, params: { href } }));
  load()
    .setItems(items)
    .catch(() => {}); // without them the icon just opens the app
}

let heardOfStart = false;

/** Calls the listener with the link of each shortcut that the user chooses, the one that started the app included. */
export function onQuickAction(listener: (href: string) => void) {
  const { initial, addListener } = load();
  const hand = (action?: Action) => {
    if (typeof action?.params?.href === 'string') listener(action.params.href);
  };
  if (!heardOfStart) hand(initial);
  heardOfStart = true;
  const subscription = addListener(hand);
  return () => subscription.remove();
}
