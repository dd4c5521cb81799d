/*
 * Shows a switch for each kind of reminder, with the rows that depend on it. A switch either saves
 * its flag and has the reminders planned anew, or opens the setup sheet when a time or the
 * permission is still to be settled. The settings store holds the choices, the reminder log tells
 * whether reminders are paused, and the phone is asked whether it lets them through.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Button, Group, Row, useSettings } from '@/kit';
import { anyReminderOn, type SettingsState } from '@/kit/memory/settings';
import {
  CUES,
  fmtClock,
  notifPermission,
  openNotificationSettings,
  type ReminderType,
  startReminders,
  syncReminders,
  useReminderLog,
  weekdaysLabel,
} from '@/reminders';
import { ReminderSheet, TimeStep } from '@/reminders/ReminderSetup';
import { RemindersPausedRow } from '@/reminders/RemindersPausedRow';
import { SwitchRow } from './SwitchRow';

/**
 * `satisfies` makes a reminder type without a flag, or a flag the settings lack, a type error.
 */
const FLAGS = {
  daily: 'reminderOn',
  puzzle: 'puzzleOn',
  winddown: 'windDownOn',
  weekly: 'weeklyOn',
  welcome: 'welcomeBackOn',
} as const satisfies Record<ReminderType, keyof SettingsState>;

/**
 * Minutes after midnight: 1080 is 18:00 and 1410 is 23:30, later than the daily reminder may go.
 */
const WIND_DOWN = { min: 1080, max: 1410 };

/**
 * With 1140 and days 1 to 5, the cue's words are followed by "7:00 PM · Weekdays".
 */
const momentOf = ({ reminderCue, reminderAt, reminderDays }: SettingsState) =>
  `${CUES[reminderCue].when} · ${fmtClock(reminderAt)} · ${weekdaysLabel(reminderDays)}`;

export function RemindersGroup() {
  const settings = useSettings();
  const paused = useReminderLog((log) => log.paused);
  // Both which sheet to show and whether it is open: undefined means closed.
  const [setUp, setSetUp] = useState<ReminderType>();
  const denied = useDenied(setUp);

  // Daily always goes through the sheet when switched on, the others only without permission. That
  // path returns before anything is saved or planned.
  async function change(type: ReminderType, on: boolean) {
    if (!on) settings.set({ [FLAGS[type]]: false });
    else if (type !== 'daily' && (await notifPermission()) === 'granted') {
      // Switching on any of these kinds brings the note after a break along.
      settings.set({ [FLAGS[type]]: true, welcomeBackOn: true });
      // Does nothing after its first call, so the planning below is still needed.
      startReminders();
    } else return setSetUp(type);
    syncReminders();
  }
  const kind = (type: ReminderType) => ({ value: settings[FLAGS[type]], onChange: (on: boolean) => void change(type, on) });

  return (
    <View>
      <Group
        header="Reminders"
        footer="At most one a day (two if you pick a daily time and wind-down), four a week, and never between 10 PM and 8 AM except your wind-down."
      >
        {paused && <RemindersPausedRow />}
        {denied && <NotificationsOff />}
        <SwitchRow
          title="Daily pause"
          subtitle={settings.reminderOn ? momentOf(settings) : 'One quiet nudge at a moment you already have'}
          {...kind('daily')}
        />
        {settings.reminderOn && <Row title="Change time" trailing="chevron" onPress={() => setSetUp('daily')} />}
        <SwitchRow title="New daily puzzle" subtitle="Uses your daily time, instead of adding a nudge" {...kind('puzzle')} />
        <SwitchRow title="Evening wind-down" subtitle="Opens a soft bedtime routine" {...kind('winddown')} />
        {settings.windDownOn && <WindDownTime />}
        <SwitchRow title="Weekly reflection" subtitle="Sundays at 6 PM, a quiet look back" {...kind('weekly')} />
        <SwitchRow title="A note after a break" subtitle="Day 4 and day 10 away, then never again" {...kind('welcome')} />
        <SwitchRow
          title="Ask “Did that help?”"
          subtitle="Now and then, after a longer session"
          label="Ask did that help"
          value={settings.askAfterPlay}
          onChange={(on) => settings.set({ askAfterPlay: on })}
        />
      </Group>
      <ReminderSheet type={setUp} visible={setUp !== undefined} onClose={() => setSetUp(undefined)} />
    </View>
  );
}

/** Whether the phone withholds reminders that are wanted. A sheet may have changed that, so it is asked again around each. */
function useDenied(sheet: ReminderType | undefined) {
  const wanted = useSettings(anyReminderOn);
  const [denied, setDenied] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useEffect(() => {
    if (!wanted) return;
    // An answer that arrives after the effect was cleaned up is dropped, so it cannot overwrite a
    // newer one.
    let current = true;
    // A permission that is unavailable or not yet asked for does not count as denied.
    notifPermission().then((permission) => current && setDenied(permission === 'denied'));
    return () => {
      current = false;
    };
  }, [wanted, sheet]);
  // `denied` keeps its last value while nothing is wanted, so it must not be used alone.
  return wanted && denied;
}

/**
 * Denied means the app can no longer ask, so the button leads to the phone's settings.
 */
const NotificationsOff = () => (
  <Row
    title="Notifications are off"
    subtitle="These won’t arrive until you allow them in your phone’s settings. Everything else works as usual."
    subtitleLines={3}
    trailing={<Button label="Allow" variant="secondary" size="sm" onPress={openNotificationSettings} />}
  />
);

function WindDownTime() {
  const time = useSettings((s) => s.windDownAt);
  function change(next: number) {
    // Stored first, because planning reads the time from the settings.
    useSettings.getState().set({ windDownAt: next });
    syncReminders();
  }
  return (
    <Row title="Wind-down time" trailing={<TimeStep compact label="Wind-down time" value={time} onChange={change} {...WIND_DOWN} />} />
  );
}
