/*
 * Sums up the event log kept on the phone in a few rows, and can export or empty it. The rows
 * follow the event store, so clearing it redraws them, while an export reads the store only when
 * pressed.
 */
import { useMemo } from 'react';
import { Group, Row } from '@/kit';
import { retentionSummary, useEvents } from '@/kit/memory/events';
import { shareFile } from '@/platform/share';

/**
 * Null means the answer is still open, so it must not fall together with false, which reads "no".
 */
const returned = (came: boolean | null) => (came === null ? 'not yet' : came ? 'yes' : 'no');

/** What the app knows about its use. It is for whoever builds the app, and leaves the phone only by hand. */
export function DebugGroup() {
  const events = useEvents((s) => s.events);
  const installAt = useEvents((s) => s.installAt);
  // Summed up anew only when the log or the install time changes. Clearing the log leaves the
  // install time alone.
  const use = useMemo(() => retentionSummary({ events, installAt }), [events, installAt]);
  return (
    <Group header="Event log (this device only)">
      <Row title={`Installed ${new Date(use.installAt).toLocaleDateString()}`} value={`day ${use.daysSinceInstall}`} />
      {/* Too long to stand at the right. */}
      <Row title="Returned" subtitle={`D1 ${returned(use.d1)} · D7 ${returned(use.d7)} · D30 ${returned(use.d30)}`} />
      <Row title="Active days" value={use.activeDays} valueVariant="mono" />
      <Row title="Sessions in 7 days" value={`${use.sessionsLast7} · ${use.sessionsPerWeek}/week`} />
      <Row title="Events logged" value={use.events} valueVariant="mono" />
      <Row title="Export JSON" trailing="chevron" onPress={exportLog} />
      <Row title="Clear log" destructive onPress={() => useEvents.setState({ events: [] })} />
    </Group>
  );
}

function exportLog() {
  const { events, installAt, firstOpenAt } = useEvents.getState();
  shareFile({ name: 'ombri-events.json', type: 'application/json', text: JSON.stringify({ events, installAt, firstOpenAt }) });
}
