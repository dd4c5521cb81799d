import { router } from 'expo-router';
import { Keyboard } from 'react-native';
import { haptics, resetGodotData } from '@/kit';
import { resetStores, takeEach, toInitial } from '@/kit/memory/reset';
import { alert, confirm } from '@/platform/dialogs';
import { syncReminders, useReminderLog } from '@/reminders';

/** Clears everything, once the user has said so. */
export async function confirmReset() {
  Keyboard.dismiss(); // a name still being typed is kept now, not after the reset
  haptics.warning();
  const sure = await confirm({
    title: 'Reset all data?',
    message:
      'This clears your favorites, history, collection, journal, mood check-ins, saved games and settings on this device. It can’t be undone.',
    yes: 'Reset everything',
    destructive: true,
  });
  if (sure) await resetAll();
}

export async function resetAll() {
  const removed = await resetStores();
  // With every kind of reminder off, the sync cancels what the phone had been asked to show.
  takeEach([resetGodotData, () => toInitial(useReminderLog), syncReminders, startAnew]);
  if (!removed) await alert('Some data is still here', 'This phone didn’t let go of everything. You can reset again from Settings.');
}

/** The first start, with no screen under it: one that stayed would go on with what it remembers. */
function startAnew() {
  if (router.canDismiss()) router.dismissAll();
  router.replace('/onboarding');
}
