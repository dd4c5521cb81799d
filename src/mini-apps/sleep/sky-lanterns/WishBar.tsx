import { ScrollView, StyleSheet, View } from 'react-native';
import { Button, fonts, layout, radius, space, T, Tap } from '@/kit';
import { noteLength } from '@/kit/controls/Full';
import { TextField } from '@/kit/controls/TextField';
import { useOwnWords } from '@/kit/memory/ownWords';
import { IDEAS } from './data';
import { LONGEST, shortened } from './wishes';

type WishBarProps = { text: string; onChange: (text: string) => void; onRelease: () => void };

/** Where a wish is written, with a few to begin with. */
export function WishBar({ text, onChange, onRelease }: WishBarProps) {
  const ideas = [...useOwnWords(text, IDEAS), ...IDEAS];
  return (
    <View style={styles.bar}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="always"
        style={styles.scroll}
        contentContainerStyle={styles.ideas}
      >
        {ideas.map((idea) => (
          <Tap
            key={idea}
            hitSlop={{ top: 4, bottom: 4 }}
            onPress={() => onChange(idea)}
            accessibilityRole="button"
            accessibilityLabel={`Use wish: ${idea}`}
            style={styles.idea}
          >
            <T size={13} numberOfLines={1} color="rgba(255,232,205,0.85)" style={styles.ideaText}>
              {idea}
            </T>
          </Tap>
        ))}
      </ScrollView>
      <View style={styles.row}>
        <TextField
          label="Your wish"
          placeholder="Write a wish…"
          placeholderTextColor="rgba(255,230,200,0.5)"
          value={text}
          onChangeText={(typed) => {
            noteLength(typed.length, LONGEST);
            onChange(shortened(typed));
          }}
          returnKeyType="send"
          onSubmitEditing={onRelease}
          style={styles.field}
        />
        <Button icon="arrow-up" label="Release" haptic={false} onPress={onRelease} />
      </View>
    </View>
  );
}

const EDGE = 'rgba(255,220,180,0.25)';

const styles = StyleSheet.create({
  bar: { gap: space.sm },
  scroll: { flexGrow: 0, marginHorizontal: -layout.gutter },
  ideas: { gap: 6, paddingHorizontal: layout.gutter, paddingVertical: 4 },
  idea: {
    maxWidth: 240,
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: EDGE,
    backgroundColor: 'rgba(255,255,255,0.07)',
  },
  ideaText: { fontFamily: fonts.bold },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  field: {
    flex: 1,
    minWidth: 0, // or a browser gives it its own, and pushes the button out
    minHeight: 48,
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: EDGE,
    backgroundColor: 'rgba(255,255,255,0.08)',
    color: '#FFF2E0',
    fontFamily: fonts.body,
    fontSize: 15,
  },
});
