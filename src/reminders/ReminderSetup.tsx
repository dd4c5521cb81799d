/*
 * Offers one kind of reminder, asks the phone for permission and stores the choice. Cue, time and
 * days live in the form until the phone agrees; only then do they go to the settings, and the
 * reminders are planned anew from there. A phase kept in a ref guards every way out, so that late
 * answers and double taps have no effect. A refusal swaps the form for a short explanation with a
 * way to the phone's settings.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FilterChip } from '@/catalog/views';
import { Button, Sheet, space, T, useSettings } from '@/kit';
import { useLasting } from '@/kit/controls/Sheet';
import { track } from '@/kit/memory/events';
import type { ReminderCue } from '@/kit/memory/settings';
import { CUE_ORDER, CUES, type ReminderType } from './copy';
import { DayPicker } from './DayPicker';
import { Preview } from './Preview';
import { allowReminders, openNotificationSettings, syncReminders } from './service';
import { TimeStep } from './TimeStep';
import { clampAwake, fmtClock, LATEST, QUIET_END } from './times';

export { DayPicker, Preview, TimeStep };

type Flag = 'reminderOn' | 'puzzleOn' | 'windDownOn' | 'weeklyOn' | 'welcomeBackOn';
type Kind = { flag: Flag; title: string; body: string };

/**
 * Ties each type to the setting that switches it on. Saving writes to that flag, so a wrong one
 * here would turn on another reminder.
 */
const KINDS: Readonly<Record<ReminderType, Kind>> = {
  daily: {
    flag: 'reminderOn',
    title: 'A gentle daily nudge',
    body: 'Pick a moment you already have. Ombri will check in then, quietly.',
  },
  puzzle: {
    flag: 'puzzleOn',
    title: 'A new puzzle each day',
    body: 'One note at your daily time when today’s puzzle is fresh. It replaces the daily pause, never adds to it.',
  },
  winddown: {
    flag: 'windDownOn',
    title: 'Evening wind-down',
    body: 'One soft note at bedtime that opens a calm routine.',
  },
  weekly: {
    flag: 'weeklyOn',
    title: 'A Sunday look back',
    body: 'Once a week, a quiet recap of what helped. No scores.',
  },
  welcome: {
    flag: 'welcomeBackOn',
    title: 'A note after a break',
    body: 'If you’re away for a while, Ombri says hello twice, then stays quiet.',
  },
};

const PAUSES = 'If they stop helping, Ombri pauses them.';

export type ReminderSetupProps = {
  type: ReminderType;
  title?: string;
  body?: string;
  initialAt?: { cue: ReminderCue; at: number };
  source: 'offer' | 'settings';
  /** Called once, with whether the reminder is on now. */
  onDone: (saved: boolean) => void;
};

/** Switches one kind of reminder on, at a moment that suits. */
export function ReminderSetup({ type, title, body, initialAt, source, onDone }: ReminderSetupProps) {
  const kind = KINDS[type];
  const [isOn] = useState(() => useSettings.getState()[kind.flag]); // as it was: the buttons keep their words while the sheet leaves
  const windDownAt = useSettings((s) => s.windDownAt);
  // An offered moment goes before the stored one. Both are read at mount only, so later changes to
  // `initialAt` or the settings do not disturb what the user is choosing.
  const [cue, setCue] = useState(() => initialAt?.cue ?? useSettings.getState().reminderCue);
  const [time, setTime] = useState(() => initialAt?.at ?? useSettings.getState().reminderAt);
  const [days, setDays] = useState(() => useSettings.getState().reminderDays);
  const [busy, setBusy] = useState(false);
  const [refused, setRefused] = useState(false);
  const phase = usePhase();

  // The daily pause and the puzzle share one stored moment. Only they show the pickers, and only
  // they write it back.
  const daily = type === 'daily' || type === 'puzzle';
  const report = (result: 'accepted' | 'denied' | 'declined') => track('reminder_offer', { result, type, cue, time, source });

  // The phase changes before the callback runs, so nothing that `onDone` sets off can end the form
  // a second time.
  function end(saved: boolean) {
    phase.current = 'over';
    onDone(saved);
  }

  async function accept() {
    // The phase moves on before the first `await`, so a second tap is stopped even when no render
    // has come between.
    if (phase.current !== 'open') return;
    phase.current = 'asking';
    setBusy(true);
    // A request that fails counts as a refusal and does not leave the button loading forever.
    const allowed = await allowReminders().catch(() => false);
    // While the phone was asking, the user may have declined or the form may have gone. Its answer
    // is then dropped, unreported and unsaved.
    if (phase.current !== 'asking') return;
    report(allowed ? 'accepted' : 'denied');
    if (!allowed) {
      // Back to open, because the close button of the refusal ends the form only from this phase.
      phase.current = 'open';
      setRefused(true);
      return;
    }
    phase.current = 'saved';
    const moment = { reminderCue: cue, reminderAt: clampAwake(time), reminderDays: days };
    // Any kind that is switched on brings the note after a break with it. For a kind without its
    // own moment, `daily && moment` is false and spreads to nothing, so the stored cue, time and
    // days stay.
    useSettings.getState().set({ [kind.flag]: true, welcomeBackOn: true, ...(daily && moment) });
    // The settings come first, so that the planning can find the new choice in them.
    await syncReminders();
    // If the form went away during the planning, the reminder stays saved but `onDone` is not
    // called.
    if (phase.current === 'saved') end(true);
  }

  function decline() {
    // Declining still works while the phone is being asked. After saving it does not, since the
    // settings are already written.
    if (phase.current === 'saved' || phase.current === 'over') return;
    report('declined');
    end(false);
  }

  if (refused) return <Refused onClose={() => phase.current === 'open' && end(false)} />;
  return (
    <View style={styles.form}>
      <Heading title={title ?? kind.title} body={body ?? kind.body} />
      {daily ? (
        <>
          <MomentPicker cue={cue} time={time} onCue={setCue} onTime={setTime} />
          <DayPicker days={days} onChange={setDays} />
        </>
      ) : null}
      <Preview type={type} cue={cue} at={type === 'winddown' ? windDownAt : time} days={daily ? days : undefined} />
      <T variant="caption" faint>
        {type === 'winddown' ? PAUSES : `At most one a day, never between 10 PM and 8 AM. ${PAUSES}`}
      </T>
      <View style={styles.buttons}>
        <Button full loading={busy} label={source === 'offer' ? 'Yes please' : isOn ? 'Save' : 'Turn on'} onPress={accept} />
        <Button full variant="tertiary" label={isOn ? 'Cancel' : 'Not now'} onPress={decline} />
      </View>
    </View>
  );
}

/** A form ends once: a second tap, or what the phone answers after the form has gone, changes nothing. */
function usePhase() {
  // A ref and not state: handlers from an older render must see the change at once, before React
  // draws again.
  const phase = useRef<'open' | 'asking' | 'saved' | 'over'>('open');
  useEffect(() => {
    // React's strict mode runs the cleanup and then the effect again in development. Without this
    // line the form would stay over from the start.
    phase.current = 'open';
    return () => {
      phase.current = 'over';
    };
  }, []);
  return phase;
}

function Heading({ title, body }: { title: string; body: string }) {
  return (
    <View style={styles.heading}>
      <T variant="display" accessibilityRole="header">
        {title}
      </T>
      <T dim>{body}</T>
    </View>
  );
}

type MomentPickerProps = { cue: ReminderCue; time: number; onCue: (cue: ReminderCue) => void; onTime: (time: number) => void };

function MomentPicker({ cue, time, onCue, onTime }: MomentPickerProps) {
  const custom = cue === 'custom';
  function choose(next: ReminderCue) {
    onCue(next);
    // A named cue brings its own time. The custom one has none to bring, so the last time chosen
    // stays as the starting point.
    if (next !== 'custom') onTime(CUES[next].at);
  }
  return (
    <View style={styles.moment}>
      <T variant="label" dim>
        When…
      </T>
      <View style={styles.chips}>
        {CUE_ORDER.map((other) => (
          <FilterChip key={other} label={CUES[other].label} selected={other === cue} onPress={() => choose(other)} />
        ))}
      </View>
      {custom ? <TimeStep label="Reminder time" value={time} min={QUIET_END} max={LATEST} onChange={onTime} /> : null}
      <T variant="bodyStrong">{`${CUES[cue].when}, I’ll take a quiet minute${custom ? ` at ${fmtClock(time)}` : ''}.`}</T>
    </View>
  );
}

function Refused({ onClose }: { onClose: () => void }) {
  return (
    <View style={styles.form}>
      <Heading
        title="Notifications are off for Ombri"
        body="That’s completely fine. Everything in Ombri works just the same. If you change your mind, you can allow them in your phone’s Settings."
      />
      <View style={styles.buttons}>
        <Button full variant="secondary" label="Open phone settings" onPress={openNotificationSettings} />
        <Button full variant="tertiary" label="Close" onPress={onClose} />
      </View>
    </View>
  );
}

export type ReminderSheetProps = { type?: ReminderType | null; visible: boolean; onClose: () => void };

/** The form on a sheet, as the settings open it. */
export function ReminderSheet({ type, visible, onClose }: ReminderSheetProps) {
  // The `key` below mounts a fresh form when the type changes, so its first state is read again
  // for the new type. `onClose` gets the role of `onDone`, so saving and declining both close the
  // sheet.
  const shown = useLasting(type);
  return (
    <Sheet visible={visible && Boolean(type)} onClose={onClose}>
      {shown ? <ReminderSetup key={shown} type={shown} source="settings" onDone={onClose} /> : null}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  form: { gap: space[20] },
  heading: { gap: space.sm },
  moment: { gap: space.md },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  buttons: { gap: space.xs },
});
