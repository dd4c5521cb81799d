import type { Ref } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { fonts, Icon, IconButton, layout, radius, useTheme } from '@/kit';
import { scaleText } from '@/platform/fontScale';

export type SearchFieldProps = { value: string; onChange: (text: string) => void; ref?: Ref<TextInput> };

export function SearchField({ value, onChange, ref }: SearchFieldProps) {
  const theme = useTheme();
  return (
    <View style={[styles.field, { backgroundColor: theme.surface2 }]}>
      <Icon name="magnify" size={18} color={theme.textFaint} />
      <TextInput
        ref={ref}
        value={value}
        onChangeText={onChange}
        placeholder="Search your journal"
        placeholderTextColor={theme.textFaint}
        selectionColor={theme.accent}
        returnKeyType="search"
        autoCorrect={false}
        accessibilityLabel="Search your journal"
        style={scaleText([styles.input, { color: theme.text }])}
      />
      {value ? (
        <IconButton icon="close-circle" size={40} glyph={18} color={theme.textFaint} label="Clear search" onPress={() => onChange('')} />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    height: 40,
    marginHorizontal: layout.gutter,
    marginBottom: layout.headerGap,
    paddingLeft: 12,
    borderRadius: radius.sm,
  },
  input: { flex: 1, height: 40, paddingVertical: 0, fontFamily: fonts.regular, fontSize: 16 },
});
