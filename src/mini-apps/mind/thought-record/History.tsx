import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button, fadeIn, fonts, Icon, layout, radius, Sheet, space, stagger, T, Tap, useJournal, useTheme } from '@/kit';
import { useScreenBottomPad } from '@/kit/frame/insets';
import type { ThoughtEntry } from '@/kit/memory/journal';
import { timeText } from '@/kit/time/written';
import { DeleteButton } from '../DeleteButton';
import { HAND, MiniBars } from './paper';

const DAY = { day: 'numeric', month: 'short', year: 'numeric' } as const;
const WHOLE_DAY = { weekday: 'long', day: 'numeric', month: 'long' } as const;

/** As many as a screen shows. */
const FIRST = 6;

/** The finished records, newest first, to read and to delete. */
export function ThoughtHistory({ onStart }: { onStart: () => void }) {
  const thoughts = useJournal((s) => s.thoughts);
  const remove = useJournal((s) => s.remove);
  const [open, setOpen] = useState<ThoughtEntry>();
  const bottom = useScreenBottomPad();
  const close = () => setOpen(undefined);
  return (
    <>
      {thoughts.length === 0 ? (
        <NoRecords onStart={onStart} />
      ) : (
        <FlatList
          data={thoughts}
          keyExtractor={({ id }) => id}
          renderItem={({ item, index }) => (
            <Animated.View entering={index < FIRST ? stagger(index) : undefined}>
              <RecordCard record={item} onPress={() => setOpen(item)} />
            </Animated.View>
          )}
          initialNumToRender={FIRST}
          showsVerticalScrollIndicator={false}
          contentContainerStyle={[styles.page, { paddingBottom: bottom }]}
        />
      )}
      <Sheet visible={!!open} onClose={close} title="Thought record">
        {open && (
          <View style={styles.sheet}>
            <Detail r={open} />
            <DeleteButton
              key={open.id}
              label="Delete record"
              sure="Tap again to delete for good"
              onDelete={() => {
                remove('thoughts', open.id);
                close();
              }}
            />
          </View>
        )}
      </Sheet>
    </>
  );
}

function NoRecords({ onStart }: { onStart: () => void }) {
  const theme = useTheme();
  return (
    <Animated.View entering={fadeIn(260)} style={styles.empty}>
      <Icon name="head-lightbulb-outline" size={40} color={theme.textFaint} />
      <T variant="title" center accessibilityRole="header">
        No records yet
      </T>
      <T dim center>
        When a thought keeps circling, a record can help you see it more clearly. Your finished records will appear here.
      </T>
      <Button icon="plus" label="Start a record" onPress={onStart} style={styles.start} />
    </Animated.View>
  );
}

function RecordCard({ record, onPress }: { record: ThoughtEntry; onPress: () => void }) {
  const theme = useTheme();
  const at = new Date(record.at);
  return (
    <Tap
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={`Thought record from ${at.toLocaleDateString()}: ${record.thought}`}
      style={[
        styles.card,
        theme.mode === 'dark' ? styles.onDark : styles.onLight,
        { backgroundColor: theme.surface, borderColor: theme.line },
      ]}
    >
      <View style={styles.top}>
        <Tag>{record.emotion}</Tag>
        <T variant="caption" faint>
          {at.toLocaleDateString(undefined, DAY)}
        </T>
      </View>
      <T numberOfLines={2} style={styles.thought}>
        “{record.thought}”
      </T>
      <View style={styles.answer}>
        <Icon name="arrow-right-bottom" size={18} color={theme.teal} />
        <T variant="caption" dim numberOfLines={2} style={styles.grow}>
          {record.balanced}
        </T>
      </View>
      <MiniBars before={record.intensityBefore} after={record.intensityAfter} />
    </Tap>
  );
}

function Tag({ children }: { children: string }) {
  const theme = useTheme();
  return (
    <View style={[styles.tag, { backgroundColor: theme.accentSoft }]}>
      <T variant="caption" color={theme.accent} style={styles.tagLabel}>
        {children}
      </T>
    </View>
  );
}

const SECTIONS = [
  ['Situation', 'situation'],
  ['Automatic thought', 'thought'],
  ['Evidence for', 'evidenceFor'],
  ['Evidence against', 'evidenceAgainst'],
  ['Balanced thought', 'balanced'],
] as const;

/** All of a finished record; what was left empty is left out. */
export function Detail({ r }: { r: ThoughtEntry }) {
  const theme = useTheme();
  return (
    <View style={styles.detail}>
      <T variant="caption" faint>
        {`${new Date(r.at).toLocaleDateString(undefined, WHOLE_DAY)} · ${timeText(r.at)}`}
      </T>
      <View style={[styles.feeling, { backgroundColor: theme.surface2, borderColor: theme.line }]}>
        <T variant="bodyStrong">{r.emotion}</T>
        <MiniBars before={r.intensityBefore} after={r.intensityAfter} />
      </View>
      {SECTIONS.filter(([, field]) => r[field].trim()).map(([title, field]) => (
        <View key={field} style={styles.section}>
          <T variant="label" dim accessibilityRole="header">
            {title}
          </T>
          <T>{r[field]}</T>
        </View>
      ))}
      {r.distortions.length > 0 && (
        <View style={styles.section}>
          <T variant="label" dim accessibilityRole="header">
            Thinking traps
          </T>
          <View style={styles.tags}>
            {r.distortions.map((name) => (
              <Tag key={name}>{name}</Tag>
            ))}
          </View>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  grow: { flex: 1 },
  page: { paddingHorizontal: layout.gutter, paddingTop: space.lg, gap: space.md },
  sheet: { gap: space.xl },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: space.xxl, gap: space.sm },
  start: { marginTop: space.md },
  card: { padding: space.lg, gap: space.md, borderWidth: StyleSheet.hairlineWidth, borderRadius: radius.lg },
  onLight: { boxShadow: '0 4px 12px rgba(60,40,10,0.08)' },
  onDark: { boxShadow: '0 4px 12px rgba(0,0,0,0.3)' },
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.md },
  thought: { fontFamily: HAND },
  answer: { flexDirection: 'row', gap: space.sm },
  detail: { gap: space.lg },
  feeling: { padding: space.lg, gap: space.sm, borderWidth: StyleSheet.hairlineWidth, borderRadius: radius.lg },
  section: { gap: space.xs },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  tag: { flexShrink: 1, paddingHorizontal: 10, paddingVertical: space.xs, borderRadius: radius.pill },
  tagLabel: { fontFamily: fonts.semibold },
});
