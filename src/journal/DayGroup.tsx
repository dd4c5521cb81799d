import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Group, layout, Row, T } from '@/kit';
import { noonOf } from '@/kit/time/days';
import { timeText } from '@/kit/time/written';
import { dateLabel, weekday } from './dates';
import { type DaySection, type JournalItem, KINDS, previewOf, titleOf } from './items';

export type DayGroupProps = { section: DaySection; now: number; onOpen: (item: JournalItem) => void };

/** A day of the journal. */
export const DayGroup = memo(function DayGroup({ section, now, onOpen }: DayGroupProps) {
  const noon = noonOf(section.key).getTime();
  const near = section.title === 'Today' || section.title === 'Yesterday';
  return (
    <View style={styles.day}>
      <View style={styles.heading}>
        <T variant="heading" accessibilityRole="header">
          {near ? section.title : weekday(noon)}
        </T>
        <T variant="caption" faint>
          {dateLabel(noon, now)}
        </T>
      </View>
      <Group>
        {section.data.map((item) => (
          <Row
            key={item.id}
            title={titleOf(item)}
            subtitle={previewOf(item)}
            subtitleLines={2}
            value={timeText(item.at)}
            valueVariant="caption"
            onPress={() => onOpen(item)}
            accessibilityLabel={[KINDS[item.kind].label, titleOf(item), previewOf(item), timeText(item.at)].filter(Boolean).join(', ')}
          />
        ))}
      </Group>
    </View>
  );
});

const styles = StyleSheet.create({
  day: { marginTop: 24 },
  heading: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    columnGap: 8,
    marginHorizontal: layout.gutter,
    marginBottom: layout.headerGap,
  },
});
