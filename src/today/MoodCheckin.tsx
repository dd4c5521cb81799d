import { useMemo, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { APP_BY_ID, BROWSE, IN_DANGER, localDayKey, MOOD_COPY, moodSuggestions } from '@/catalog';
import { AppListRow, MoodFace } from '@/catalog/views';
import {
  enterUp,
  fadeIn,
  Group,
  haptics,
  hashSeed,
  layout,
  MOODS,
  playSound,
  rng,
  SectionHead,
  space,
  T,
  Tap,
  useJournal,
  useSettings,
  useSounds,
} from '@/kit';
import { track } from '@/kit/memory/events';
import type { MoodEntry, MoodLevel } from '@/kit/memory/journal';
import { midnight } from '@/kit/time/days';
import { createGate, HURRIED_MS } from '@/kit/touch/gate';
import { openApp } from '@/play/open';
import { useReminderLog } from '@/reminders';
import { RemindersPausedRow } from '@/reminders/RemindersPausedRow';
import { useGoals } from './saved';

type Mood = (typeof MOODS)[number];

const SOUNDS = ['chime-high'] as const;

/** Suggestions appear where the faces were: the second tap of a hurried finger must not open one. */
const picks = createGate();

/** Asks how the user feels, once a day, and answers with a few mini-apps. */
export function MoodCheckin({ now }: { now: Date }) {
  const paused = useReminderLog((s) => s.paused);
  return (
    <View style={styles.block}>
      <Checkin now={now} />
      {paused && (
        <Group>
          <RemindersPausedRow />
        </Group>
      )}
    </View>
  );
}

function Checkin({ now }: { now: Date }) {
  const day = localDayKey(now);
  const moods = useJournal((s) => s.moods);
  const logged = useMemo(() => moodOn(now, moods), [now, moods]);
  const [picked, setPicked] = useState<{ level: MoodLevel; day: string }>();
  const [reopenedOn, setReopenedOn] = useState<string>();
  useSounds(SOUNDS);

  const reopened = reopenedOn === day;
  const justPicked = picked?.day === day ? picked.level : undefined;
  const mood = reopened ? undefined : MOODS.find(({ level }) => level === (justPicked ?? logged));

  const pick = ({ level }: Mood) => {
    picks.pass(0);
    useJournal.getState().addMood({ mood: level, emotions: [], source: 'today' });
    track('mood_checkin', { level, where: 'today' });
    haptics.success();
    playSound('chime-high', { volume: 0.45, rate: 0.9 + 0.04 * level });
    setReopenedOn(undefined);
    setPicked({ level, day });
  };
  const ask = () => {
    setReopenedOn(day);
    setPicked(undefined);
  };

  if (!mood) return <Faces again={reopened} onPick={pick} />;
  return <Answer mood={mood} day={day} justPicked={justPicked !== undefined} onChange={ask} />;
}

/** The newest mood of the day, from wherever it was told. */
function moodOn(date: Date, moods: readonly MoodEntry[]) {
  const [from, to] = [midnight(date).getTime(), midnight(date, 1).getTime()];
  return moods.find(({ at }) => at >= from && at < to)?.mood;
}

function Faces({ again, onPick }: { again: boolean; onPick: (mood: Mood) => void }) {
  const still = useSettings((s) => s.reduceMotion);
  const width = Math.floor((useWindowDimensions().width - 2 * layout.gutter) / MOODS.length);
  return (
    <Animated.View entering={again && !still ? fadeIn() : undefined}>
      <SectionHead title="How are you feeling?" />
      <View style={styles.faces}>
        {MOODS.map((mood) => (
          <Tap
            key={mood.level}
            haptic={false}
            onPress={() => onPick(mood)}
            accessibilityRole="button"
            accessibilityLabel={`I feel ${mood.label.toLowerCase()}`}
            style={[styles.face, { width }]}
          >
            <MoodFace level={mood.level} size={52} />
            <T variant="caption" dim numberOfLines={1} adjustsFontSizeToFit>
              {mood.label}
            </T>
          </Tap>
        ))}
      </View>
    </Animated.View>
  );
}

type AnswerProps = { mood: Mood; day: string; justPicked: boolean; onChange: () => void };

function Answer({ mood: { level, label }, day, justPicked, onChange }: AnswerProps) {
  const still = useSettings((s) => s.reduceMotion);
  const suggestions = useSuggestions(level, day);
  const copy = MOOD_COPY[level];
  return (
    <Animated.View entering={justPicked && !still ? enterUp() : undefined}>
      <View accessibilityLiveRegion="polite">
        <SectionHead
          title={justPicked ? copy.title : `Feeling ${label.toLowerCase()} today`}
          action={{ label: 'Change', accessibilityLabel: 'Check in again', onPress: onChange }}
        />
      </View>
      {level === 1 && <T style={styles.inDanger}>{IN_DANGER}</T>}
      {suggestions.length > 0 ? (
        <Group footer={justPicked && copy.body}>
          {suggestions.map((app) => (
            <AppListRow key={app.id} def={app} onPress={() => picks.sinceLast() > HURRIED_MS && openApp(app.id, 'mood')} />
          ))}
        </Group>
      ) : (
        justPicked && (
          <T variant="caption" dim style={styles.inset}>
            {copy.body}
          </T>
        )
      )}
    </Animated.View>
  );
}

function useSuggestions(level: MoodLevel, day: string) {
  const [goals] = useGoals();
  const prefs = useSettings((s) => s.recPrefs);
  return useMemo(
    () => moodSuggestions(level, BROWSE, APP_BY_ID, rng(hashSeed(`${day}:mood:${level}`)), goals, prefs),
    [level, day, goals, prefs],
  );
}

const styles = StyleSheet.create({
  block: { gap: layout.headerGap },
  faces: { flexDirection: 'row', paddingHorizontal: layout.gutter },
  face: { alignItems: 'center', gap: space.sm },
  inset: { paddingHorizontal: layout.gutter },
  inDanger: { marginBottom: space.lg, paddingHorizontal: layout.gutter },
});
