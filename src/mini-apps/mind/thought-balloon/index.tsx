import { Picture } from '@shopify/react-native-skia';
import { useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import {
  Button,
  DUR,
  fadeIn,
  fadeOut,
  fonts,
  ResultSheet,
  radius,
  Shell,
  SkinContext,
  space,
  T,
  useArea,
  useJournal,
  useTheme,
} from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { TextField } from '@/kit/controls/TextField';
import { AreaContext, type PlayArea, sizeOf } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';
import { useFontScale } from '@/platform/fontScale';
import { WRITING, writeOut } from '../balloon/balloon';
import { TAG } from '../balloon/pictures';
import { SKIES } from '../balloon/skies';
import { PrivacyNote } from '../PrivacyNote';
import { AWAY_SECONDS } from './float';
import { type FloatState, METHOD, useFloat } from './useFloat';
import { HELP } from './words';

const UNSEEN: PlayArea = { width: 0, height: 0 };

/** A thought is tied to a balloon, and let go. The sky fills the whole screen, behind the frame. */
export default function ThoughtBalloon() {
  const seen = useArea().width > 0;
  const [whole, setWhole] = useState(UNSEEN);
  return (
    <View style={styles.fill} onLayout={(event) => setWhole(sizeOf(event))}>
      <AreaContext.Provider value={seen ? whole : UNSEEN}>
        <Meadow />
      </AreaContext.Provider>
    </View>
  );
}

function Meadow() {
  const float = useFloat();
  const { stage, sky, picture, restart } = float;
  const { low, tone } = SKIES[sky];
  return (
    <>
      {picture && (
        <Animated.View entering={fadeIn(DUR.calm)} style={styles.behind}>
          <Backdrop>
            <Picture picture={picture} />
          </Backdrop>
        </Animated.View>
      )}
      <Shell
        keyboard
        hideTitle={stage !== 'hold'} // the balloon hangs there at first, and later there is nothing but the sky
        background="transparent"
        skin={low}
        tone={tone}
        help={HELP}
        onRestart={stage === 'write' ? undefined : restart}
        footer={<Foot {...float} />}
      >
        {picture && <Tag {...float} />}
        <Hint {...float} ink={tone === 'light' ? '#FBF3E6' : '#22303A'} />
        <LetGo {...float} />
      </Shell>
    </>
  );
}

const HEADER = 52;
const LONGEST = 140;

/** How the tag hangs in the room between header and buttons, or above the keyboard. */
function placeTag({ width, height }: PlayArea) {
  const scale = clamp(Math.min((width - 48) / TAG.width, (height - 24) / TAG.height), 1, 1.8);
  const top = clamp(0.26 * height, 4, Math.max(4, height - TAG.height * scale - 12));
  return { scale, top, left: (width - TAG.width * scale) / 2 };
}

/** The tag itself is a part of the picture: here are only the words that are being written on it. */
function Tag({ stage, text, setText, letters, written, holdNear }: FloatState) {
  const area = useArea();
  const fontScale = useFontScale();
  const { top: inset } = useSafeAreaInsets();
  const { scale, top, left } = useMemo(() => placeTag(area), [area]);
  useEffect(() => holdNear({ x: area.width / 2, y: inset + HEADER + top + TAG.hole * scale, scale }), [holdNear, area, inset, top, scale]);
  if (written || (stage !== 'write' && stage !== 'hold')) return null;
  // The tag is as large as the screen allows: its words do not grow with the phone's text size, which is multiplied in later.
  const size = ((letters ? writeOut(letters, text).size : 1) * scale) / fontScale;
  return (
    <TextField
      label="Write your thought"
      multiline
      maxLength={LONGEST}
      autoComplete="off"
      value={text}
      onChangeText={setText}
      placeholder="What keeps coming back?"
      placeholderTextColor="rgba(61,50,41,0.62)"
      style={[
        styles.writing,
        { left: left + WRITING.left * scale, top: top + WRITING.top * scale, width: WRITING.width * scale },
        { height: (TAG.height - WRITING.top - 8) * scale, fontSize: WRITING.size * size, lineHeight: WRITING.line * size },
      ]}
    />
  );
}

function Hint({ stage, farewell, ink }: Pick<FloatState, 'stage' | 'farewell'> & { ink: string }) {
  const hints = { write: undefined, hold: 'Let go when you are ready', fly: farewell, gone: 'It is out of sight now.' };
  const hint = hints[stage];
  return (
    // Always there: a screen reader speaks only what changes in it.
    <View accessibilityLiveRegion="polite" style={[styles.hints, stage === 'gone' && styles.middle]}>
      {hint && (
        <Animated.View
          key={hint}
          entering={fadeIn(DUR.calm, stage === 'hold' ? 900 * AWAY_SECONDS : 0)}
          exiting={fadeOut(DUR.calm)}
          style={styles.hint}
        >
          <T center color={ink} style={stage === 'gone' ? styles.last : styles.semibold}>
            {hint}
          </T>
        </Animated.View>
      )}
    </View>
  );
}

/** Over the grass, which is dark enough for light words under every sky. */
const ON_GRASS = '#FBF6EA';

function Foot({ stage, text, ready, edit, letGo, restart }: FloatState) {
  const theme = useTheme();
  const paper = useMemo(() => ({ ...theme, accent: '#FBF1DC', fill: '#FBF1DC', onAccent: WRITING.ink }), [theme]);
  return (
    <SkinContext value={paper}>
      <View style={styles.foot}>
        {stage === 'write' && (
          <>
            <Button size="lg" icon="balloon" label="Tie it to the balloon" waits={!text.trim()} onPress={ready} />
            <PrivacyNote text="Never saved — it leaves with the balloon" color={ON_GRASS} style={styles.note} />
          </>
        )}
        {stage === 'hold' && (
          <>
            <Button size="lg" label="Let go" onPress={letGo} style={styles.letGo} />
            <Button variant="ghost" icon="pencil-outline" label="Edit the thought" color={ON_GRASS} onPress={edit} />
          </>
        )}
        {stage === 'gone' && <Button size="lg" variant="secondary" icon="balloon" label="Let another one float" onPress={restart} />}
      </View>
    </SkinContext>
  );
}

function LetGo({ told, closeTold, restart }: FloatState) {
  const count = useJournal((s) => s.released.filter(({ method }) => method === METHOD).length);
  const theme = useTheme();
  const sky = useMemo(
    () => (theme.mode === 'light' ? { ...theme, accent: '#2F5478', fill: '#2F5478', onAccent: '#FFFFFF' } : theme),
    [theme],
  );
  return (
    <SkinContext value={sky}>
      <ResultSheet
        visible={told}
        title="Let go"
        subtitle="It is up there now, and you are here. If it drifts back, there is always another balloon."
        stats={[{ label: 'Thoughts let go', value: count }]}
        primary={{ label: 'Another balloon', icon: 'balloon', onPress: restart }}
        secondary={{ label: 'Stay a moment', onPress: closeTold }}
        onClose={closeTold}
      />
    </SkinContext>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  behind: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  writing: {
    position: 'absolute',
    color: WRITING.ink,
    fontFamily: fonts.medium,
    textAlign: 'center',
    includeFontPadding: false,
  },
  hints: { position: 'absolute', left: space.xl, right: space.xl, top: space.md, pointerEvents: 'none' },
  middle: { top: '56%' },
  hint: { position: 'absolute', left: 0, right: 0 },
  semibold: { fontFamily: fonts.semibold },
  last: { fontFamily: fonts.displayItalic, fontSize: 24, lineHeight: 32 },
  foot: { minHeight: 108, justifyContent: 'flex-end', alignItems: 'center', gap: space.md },
  letGo: { minWidth: 180 },
  // Above a keyboard it stands before the sky.
  note: { paddingHorizontal: space.md, paddingVertical: space.xxs, borderRadius: radius.lg, backgroundColor: 'rgba(16,30,34,0.5)' },
});
