/*
 * Lays out the main settings page as a column of groups. The groups defined here read their own
 * values from the settings store and write changes straight back, so there is no save step and no
 * settings pass through the page. The page itself holds just one thing, whether the event log is
 * shown, and leaves opening the goal page to its caller.
 */
import { useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { Group, Row, T, useSettings } from '@/kit';
import { openPage } from '@/platform/browser';
import { PRIVACY_URL, VERSION } from './build';
import { DebugGroup } from './DebugGroup';
import { HealthRow } from './HealthRow';
import { NameRow } from './NameRow';
import { RemindersGroup } from './RemindersGroup';
import { confirmReset } from './reset';
import { SwitchRow } from './SwitchRow';
import { VolumeRow } from './VolumeRow';

/**
 * The order here is the order on screen. `as const` keeps each mode a literal type instead of a
 * plain string.
 */
const THEMES = [
  { mode: 'system', title: 'System' },
  { mode: 'dark', title: 'Dark' },
  { mode: 'light', title: 'Light' },
] as const;

export function MainPage({ onGoal }: { onGoal: () => void }) {
  // Not stored anywhere, so the event log is hidden again whenever the page is mounted anew.
  const [debugging, setDebugging] = useState(false);
  return (
    <>
      <Group>
        <NameRow />
      </Group>
      <Appearance />
      <Feedback />
      <Today onGoal={onGoal} />
      <RemindersGroup />
      <Group header="Health">
        <HealthRow />
      </Group>
      <Motion />
      <Group header="Privacy" footer="Everything stays on this device. No accounts, no tracking, no cloud.">
        <Row title="Privacy policy" trailing="external" onPress={() => openPage(PRIVACY_URL)} />
      </Group>
      <Group footer="Clears history, journal, collection and settings.">
        <Row title="Reset all data" destructive onPress={confirmReset} />
      </Group>
      <Version onHold={() => setDebugging(!debugging)} />
      {debugging && <DebugGroup />}
    </>
  );
}

function Appearance() {
  const themeMode = useSettings((s) => s.themeMode);
  const set = useSettings((s) => s.set);
  return (
    <Group header="Appearance">
      {THEMES.map(({ mode, title }) => (
        <Row key={mode} title={title} trailing={mode === themeMode && 'check'} onPress={() => set({ themeMode: mode })} />
      ))}
    </Group>
  );
}

function Feedback() {
  const haptics = useSettings((s) => s.haptics);
  // The store keeps a word, the switch needs a yes or no: on writes 'gentle', off writes 'full'.
  // With haptics off the row goes away but the word stays, so the earlier choice is back when
  // haptics return.
  const gentle = useSettings((s) => s.hapticStrength === 'gentle');
  const sound = useSettings((s) => s.sound);
  const set = useSettings((s) => s.set);
  return (
    <Group header="Feedback">
      <SwitchRow title="Haptics" value={haptics} onChange={(on) => set({ haptics: on })} />
      {haptics && <SwitchRow title="Gentle haptics" value={gentle} onChange={(on) => set({ hapticStrength: on ? 'gentle' : 'full' })} />}
      <SwitchRow title="Sounds" value={sound} onChange={(on) => set({ sound: on })} />
      {sound && <VolumeRow />}
    </Group>
  );
}

function Today({ onGoal }: { onGoal: () => void }) {
  // Only shown here; the row hands over to `onGoal` for choosing another.
  const goal = useSettings((s) => s.dailyGoalMin);
  const ring = useSettings((s) => s.showGoalRing);
  const set = useSettings((s) => s.set);
  return (
    <Group header="Today">
      <Row title="Daily goal" value={`${goal} min`} trailing="chevron" onPress={onGoal} />
      <SwitchRow title="Minutes ring on Today" value={ring} onChange={(on) => set({ showGoalRing: on })} />
    </Group>
  );
}

function Motion() {
  // Switching it either way also sets `reduceMotionByUser`, so a deliberate "off" counts as a
  // choice just as "on" does.
  const reduced = useSettings((s) => s.reduceMotion);
  const set = useSettings((s) => s.set);
  return (
    <Group header="Motion">
      {/* From now on the phone's own wish no longer counts. */}
      <SwitchRow title="Reduce motion" value={reduced} onChange={(on) => set({ reduceMotion: on, reduceMotionByUser: true })} />
    </Group>
  );
}

/** Holding it for a moment shows and hides the event log. */
function Version({ onHold }: { onHold: () => void }) {
  const text = `Ombri ${VERSION}`;
  // A short tap does nothing; it takes 800 ms of holding. The negative tab index keeps this out of
  // the keyboard's focus order.
  return (
    <Pressable delayLongPress={800} onLongPress={onHold} tabIndex={-1} accessibilityLabel={text} style={styles.version}>
      <T variant="caption" faint center>
        {text}
      </T>
    </Pressable>
  );
}

/**
 * The caption alone would be a small target to hold, so the height is at least 44.
 */
const styles = StyleSheet.create({ version: { minHeight: 44, justifyContent: 'center' } });
