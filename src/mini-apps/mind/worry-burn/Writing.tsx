import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { artPictures } from '@/generated/pictures';
import { enterUp, fadeOut, fonts, layout, space, T, Tap, useArea } from '@/kit';
import { TextField } from '@/kit/controls/TextField';
import { useFontScale } from '@/platform/fontScale';
import { STARTERS } from './data';
import { HEAD, INK, linesOn, MARGIN, PITCH, placeSheet, RULE, type Sheet, TALL } from './sheet';

const LONGEST = 420;

/** The ruled sheet with what is being written, and beginnings for whom it is too empty. */
export function Writing({ text, onChange }: { text: string; onChange: (text: string) => void }) {
  const sheet = placeSheet(useArea(), true);
  return (
    <>
      <BlankPaper sheet={sheet}>
        <TextField
          label="Write your worry"
          multiline
          maxLength={LONGEST}
          autoComplete="off"
          value={text}
          onChangeText={onChange}
          placeholder="What's weighing on you?"
          placeholderTextColor="rgba(60,55,90,0.4)"
          style={[styles.editor, { width: sheet.w - 60, height: sheet.h - 36 }]}
        />
      </BlankPaper>
      {text === '' && (
        <Animated.View entering={enterUp(200)} exiting={fadeOut()} style={[styles.scraps, { top: sheet.y + sheet.h + 12 }]}>
          <ScrollView
            horizontal
            showsHorizontalScrollIndicator={false}
            keyboardShouldPersistTaps="handled"
            contentContainerStyle={styles.row}
          >
            {STARTERS.map((starter) => (
              <Scrap key={starter} label={`${starter.trim()}…`} onPress={() => onChange(starter)} />
            ))}
          </ScrollView>
        </Animated.View>
      )}
    </>
  );
}

/** The same paper as the one that burns, for as long as it is still. */
export function BlankPaper({ sheet, children }: { sheet: Sheet; children?: ReactNode }) {
  const { x, y, w, h } = sheet;
  const pitch = PITCH * useFontScale();
  return (
    <View style={[styles.paper, { left: x, top: y, width: w, height: h }]}>
      <View aria-hidden style={styles.print}>
        <Image source={artPictures['burning-paper']} style={{ width: w, height: TALL * w }} />
        {Array.from({ length: linesOn(sheet, pitch) }, (_, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a line is its place
          <View key={i} style={[styles.rule, { top: HEAD + (i + 1) * pitch - 0.5 }]} />
        ))}
        <View style={styles.margin} />
      </View>
      {children}
    </View>
  );
}

function Scrap({ label, onPress }: { label: string; onPress: () => void }) {
  return (
    <Tap onPress={onPress} accessibilityRole="button" accessibilityLabel={`Start with: ${label}`} style={styles.scrap}>
      <LinearGradient colors={['#FBF4E6', '#EADCC2']} start={{ x: 0, y: 0 }} end={{ x: 0.5, y: 1 }} style={styles.torn}>
        <T size={15} color="#3A2E2A" style={styles.italic}>
          {label}
        </T>
      </LinearGradient>
    </Tap>
  );
}

const styles = StyleSheet.create({
  paper: { position: 'absolute', boxShadow: '4px 10px 28px rgba(0,0,0,0.55)' },
  // In a browser, what is placed absolutely would cover the writing.
  print: { ...StyleSheet.absoluteFill, zIndex: -1, overflow: 'hidden', pointerEvents: 'none' },
  rule: { position: 'absolute', left: 10, right: 10, height: 1, backgroundColor: RULE },
  margin: { position: 'absolute', left: 35.4, top: 0, bottom: 0, width: 1.2, backgroundColor: MARGIN },
  editor: {
    position: 'absolute',
    left: 44,
    top: 24,
    color: INK,
    fontFamily: fonts.displayItalic,
    fontSize: 20,
    lineHeight: PITCH,
    includeFontPadding: false,
  },
  scraps: { position: 'absolute', left: 0, right: 0 },
  row: { gap: space.sm, paddingHorizontal: layout.gutter, paddingVertical: 3 },
  scrap: { transform: [{ rotate: '-0.6deg' }], borderRadius: 3, boxShadow: '0 2px 5px rgba(0,0,0,0.4)' },
  torn: { minHeight: 44, justifyContent: 'center', paddingHorizontal: space.md, borderRadius: 3 },
  italic: { fontFamily: fonts.displayItalic },
});
