import { anyReminderOn, useSettings } from '@/kit/memory/settings';

/** Starts the reminders once it is known that somebody wants them. Until then not even their code is loaded. */
export const startWantedReminders = () =>
  useSettings.persist.onLoaded((settings) => {
    if (anyReminderOn(settings)) import('@/reminders').then(({ startReminders }) => startReminders()).catch(() => {});
  });
