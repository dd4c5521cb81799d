import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { APP_BY_ID, reliefByGame } from '@/catalog';
import { AppArt } from '@/catalog/views';
import { Group, layout, Row, radius, SectionHead } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import type { JournalState, MoodEntry, StressCheckEntry } from '@/kit/memory/journal';
import { openApp } from '@/play/open';
import { relativeDay } from './dates';
import { itemOf, type JournalItem, stressChange, stressLevel } from './items';

const SHORTCUTS = [
  { id: 'mood-checkin', label: 'Check in', icon: 'emoticon-happy-outline' },
  { id: 'gratitude-jar', label: 'Gratitude', icon: 'heart-outline' },
  { id: 'daily-journal', label: 'Free write', icon: 'notebook-edit-outline' },
  { id: 'thought-record', label: 'Reframe a thought', icon: 'head-lightbulb-outline' },
  { id: 'worry-burn', label: 'Let go of a worry', icon: 'fire' },
].flatMap((shortcut) => ({ ...shortcut, app: APP_BY_ID[shortcut.id] }));

const openFromJournal = (id: string) => openApp(id, 'link');

/** The ways to add to the journal. */
export const Write = memo(function Write() {
  const known = SHORTCUTS.filter(({ app }) => app);
  if (known.length === 0) return null;
  return (
    <Group header="Write" style={styles.write}>
      {known.map(({ id, label, icon, app }) => (
        <Row key={id} leading={icon} title={label} subtitle={app?.title} trailing="chevron" onPress={() => openFromJournal(id)} />
      ))}
    </Group>
  );
});

/** The mini-apps after which the user felt lighter. */
export const WhatHelped = memo(function WhatHelped({ moods, now }: { moods: readonly MoodEntry[]; now: number }) {
  const rows = reliefByGame(moods, now)
    .flatMap((relief) => {
      const app = APP_BY_ID[relief.id];
      return app ? { app, ...relief } : [];
    })
    .slice(0, 5);
  if (rows.length === 0) return null;
  return (
    <View style={styles.section}>
      <SectionHead title="What helped" />
      <Group>
        {rows.map(({ app, lift, n, last }) => (
          <Row
            key={app.id}
            leading={<AppArt {...app} width={40} radius={radius.sm} iconScale={0.5} />}
            title={app.title}
            subtitle={`${verdict(lift)} · ${n} ${n === 1 ? 'time' : 'times'}, last ${relativeDay(last, now)}`}
            subtitleLines={2}
            trailing="chevron"
            onPress={() => openFromJournal(app.id)}
          />
        ))}
      </Group>
    </View>
  );
});

function verdict(lift: number) {
  if (lift > 0.2) return 'Usually lighter after';
  return lift < -0.2 ? 'Not much lift lately' : 'About the same after';
}

type TotalsProps = Pick<JournalState, 'gratitude' | 'entries' | 'thoughts' | 'released' | 'stressChecks'> & {
  now: number;
  onOpen: (item: JournalItem) => void;
};

/** How much has gathered, and the last stress check. */
export const Totals = memo(function Totals({ gratitude, entries, thoughts, released, stressChecks, now, onOpen }: TotalsProps) {
  const totals = [
    { title: 'Gratitude notes', count: gratitude.length },
    { title: 'Entries', count: entries.length },
    { title: 'Thought records', count: thoughts.length },
    { title: 'Worries released', count: released.length },
  ].filter(({ count }) => count > 0);
  if (totals.length === 0 && stressChecks.length === 0) return null;
  return (
    <Group style={styles.section}>
      {totals.map(({ title, count }) => (
        <Row key={title} title={title} value={count} />
      ))}
      {stressChecks.length > 0 ? (
        <LastStress checks={stressChecks} now={now} onOpen={onOpen} />
      ) : APP_BY_ID['stress-check'] ? (
        <Row title="Stress check" value="Take one" trailing="chevron" onPress={() => openFromJournal('stress-check')} />
      ) : null}
    </Group>
  );
});

type LastStressProps = { checks: readonly StressCheckEntry[] } & Pick<TotalsProps, 'now' | 'onOpen'>;

function LastStress({ checks: [newest, before], now, onOpen }: LastStressProps) {
  const result = `${stressLevel(newest).label.replace(' stress', '')} · ${relativeDay(newest.at, now)}`;
  const change = before && stressChange(newest, before);
  const large = useLargeText();
  return (
    <Row
      title="Last stress check"
      subtitle={large ? [result, change].filter(Boolean).join('\n') : change}
      value={large ? undefined : result}
      subtitleLines={3}
      trailing="chevron"
      onPress={() => onOpen(itemOf('stress', newest))}
    />
  );
}

const styles = StyleSheet.create({
  write: { marginTop: 20 },
  section: { marginTop: layout.section },
});
