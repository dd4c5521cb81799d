/*
 * Shows a card with the text of a reminder and the schedule it will follow. The text comes from
 * the reminder service as a promise and is fetched again when the type or the cue changes. The
 * schedule is worked out on each render, so moving the time or the days updates it without a new
 * request.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { radius, space, T, useTheme } from '@/kit';
import type { ReminderCue } from '@/kit/memory/settings';
import type { ReminderType } from './copy';
import { previewFor, type ReminderPreview } from './service';
import { fmtClock, weekdaysLabel } from './times';

export type PreviewProps = { type: ReminderType; cue: ReminderCue; at: number; days?: readonly number[] };

function scheduleOf({ type, at, days }: PreviewProps) {
  // These two kinds have fixed moments, so `at` and `days` are ignored for them.
  if (type === 'weekly') return 'Sundays · 6:00 PM';
  if (type === 'welcome') return 'Day 4 and day 10 of a break, then never';
  return days ? `${fmtClock(at)} · ${weekdaysLabel(days)}` : fmtClock(at);
}

/**
 * The spaces keep a line each for title and body until the text arrives, so the card does not
 * jump.
 */
const NOT_YET: ReminderPreview = { title: ' ', body: ' ' };

/** Tomorrow's reminder, as the phone will show it. */
export function Preview(props: PreviewProps) {
  const { type, cue } = props;
  const theme = useTheme();
  const [{ title, body, app }, setPreview] = useState(NOT_YET);
  useEffect(() => {
    // Each run of the effect has its own flag. A slow answer for an earlier cue then cannot
    // overwrite the newer one, nor reach a card that has gone.
    let wanted = true;
    previewFor(type, cue).then((preview) => wanted && setPreview(preview));
    return () => {
      wanted = false;
    };
  }, [type, cue]);

  const schedule = scheduleOf(props);
  return (
    <View
      accessible
      role="group"
      accessibilityLabel={`Preview: ${title}. ${body}. ${schedule}`}
      style={[styles.card, { backgroundColor: theme.surface2, borderColor: theme.line }]}
    >
      <View style={styles.top}>
        <T variant="caption" dim>
          Ombri
        </T>
        <T variant="caption" dim style={styles.schedule}>
          {schedule}
        </T>
      </View>
      <T variant="bodyStrong">{title}</T>
      <T variant="caption" dim>
        {body}
      </T>
      {app ? (
        <T variant="caption" faint>
          Opens {app}
        </T>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { padding: space.lg, gap: space.xs, borderRadius: radius.md, borderWidth: StyleSheet.hairlineWidth },
  top: { flexDirection: 'row', justifyContent: 'space-between', gap: space.md },
  schedule: { flexShrink: 1, textAlign: 'right' },
});
