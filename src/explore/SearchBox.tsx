/*
 * A search field that keeps no text of its own: the caller passes the query in, each edit goes out
 * through onChange, and a clear button sends an empty text the same way.
 */
import { StyleSheet, TextInput, View } from 'react-native';
import { fonts, Icon, layout, radius, Tap, useTheme } from '@/kit';
import { scaleText } from '@/platform/fontScale';

/**
 * What is typed stays on screen only if the caller hands the new query back. The clear button
 * looks at the raw query, so a single space already brings it up. Its 24 wide box with a hitSlop
 * of 12 on each side makes a target up to 48 wide.
 */
export function SearchBox({ query, onChange }: { query: string; onChange: (query: string) => void }) {
  const theme = useTheme();
  return (
    <View style={[styles.box, { backgroundColor: theme.surface2 }]}>
      <Icon name="magnify" size={18} color={theme.textFaint} />
      <TextInput
        value={query}
        onChangeText={onChange}
        placeholder="Search apps, moods, sounds"
        placeholderTextColor={theme.textFaint}
        selectionColor={theme.accent}
        returnKeyType="search"
        autoCorrect={false}
        autoCapitalize="none"
        accessibilityLabel="Search apps"
        style={scaleText([styles.input, { color: theme.text }])}
      />
      {query ? (
        <Tap onPress={() => onChange('')} hitSlop={12} accessibilityRole="button" accessibilityLabel="Clear search" style={styles.clear}>
          <Icon name="close-circle" size={18} color={theme.textFaint} />
        </Tap>
      ) : null}
    </View>
  );
}

/**
 * The input is as high as its box and has no vertical padding, because the padding Android adds by
 * default could cut off the text.
 */
const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    height: 40,
    marginHorizontal: layout.gutter,
    paddingLeft: 12,
    paddingRight: 10,
    borderRadius: radius.sm,
  },
  input: { flex: 1, height: 40, paddingVertical: 0, fontFamily: fonts.regular, fontSize: 16 },
  clear: { width: 24, height: 24, alignItems: 'center', justifyContent: 'center' },
});
