import * as QuickActions from 'expo-quick-actions';

/** A shortcut on the app's icon. `id` also names its picture among the app's resources. */
export type QuickAction = { id: string; title: string; subtitle?: string; href: string };

export function setQuickActions(actions: readonly QuickAction[]) {
  const items = actions.map(({ id, title, subtitle, href }) => ({ id, title, subtitle, icon: id, params: { href } }));
  QuickActions.setItems(items).catch(() => {}); // without them the icon just opens the app
}

let launch = QuickActions.initial;

/** Calls the listener with the link of each shortcut that the user chooses, the one that started the app included. */
export function onQuickAction(listener: (href: string) => void) {
  const hand = (action?: QuickActions.Action) => {
    if (typeof action?.params?.href === 'string') listener(action.params.href);
  };
  hand(launch);
  launch = undefined; // it started the app once
  const subscription = QuickActions.addListener(hand);
  return () => subscription.remove();
}
