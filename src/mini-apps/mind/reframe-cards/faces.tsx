/*
 * Draws the two faces of a trap's card and the printed paper beneath them, which other screens can
 * use too. The paper is recorded once as a Skia picture and replayed until one of its inputs
 * changes, so callers must pass colour arrays and medal objects that keep their identity between
 * renders. Text and icons are ordinary views laid over that picture. The front places its glyph by
 * the same numbers as the painted medal, and the back chooses its text size and spacing from the
 * height left after font scaling.
 */
import { Picture } from '@shopify/react-native-skia';
import { LinearGradient } from 'expo-linear-gradient';
import { memo, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { fonts, Icon, radius, space, T, useTheme } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { record } from '@/kit/canvas/still';
import type { Theme } from '@/kit/look/theme';
import { alpha, hex, mix, parseColor, WHITE } from '@/kit/numbers/colour';
import { useFontScale } from '@/platform/fontScale';
import { type Medal, paintMedal, paintStock, type StockLook } from './stock';
import { DISTORTIONS, type ThinkingTrap } from './traps';

type Size = { w: number; h: number };

/**
 * Gives each card its own fixed seed, so its paper is the same on every render: index 0 gives 0,
 * index 3 gives 41.1.
 */
const seedOf = (index: number) => 13.7 * index;

/** The colour that marks a trap on the paper of a theme. */
export const trapColour = ({ colors, ink }: ThinkingTrap, { mode }: Theme) => (mode === 'dark' ? colors[1] : ink);

/** What is still to come, in a row of marks on the table: the theme's own surfaces would hardly be seen there. */
export const ahead = ({ text }: Theme) => alpha(text, 0.2);

type StockProps = Size &
  StockLook & {
    /** With a medal, the place of its trap in the deck. */
    medal?: Medal;
    /**
     * Used only together with a medal; otherwise 0 stands in and nothing reads it for the paper
     * itself.
     */
    index?: number;
  };

/** The paper of a card, behind what is printed on it. */
export const Stock = memo(function Stock({ w, h, colors, ink, seed, light, medal, index = 0 }: StockProps) {
  // The medal is painted after the stock and so lies on top. Dependencies are compared by
  // reference: an inline colours array or medal object would defeat both this memo and the one
  // around the component, and record the picture anew on each render.
  const picture = useMemo(
    () =>
      record((canvas) => {
        paintStock(canvas, w, h, { colors, ink, seed, light });
        if (medal) paintMedal(canvas, medal, index, colors[0], ink);
      }),
    [w, h, colors, ink, seed, light, medal, index],
  );
  // Comes after the hook, because hooks must run in the same order on every render, also on those
  // before the size is known.
  if (w <= 0 || h <= 0) return null;
  return (
    <Backdrop>
      <Picture picture={picture} />
    </Backdrop>
  );
});

export type FrontProps = Size & { d: ThinkingTrap; index: number; learned: boolean };

/**
 * The medal belongs to the recorded picture, while the icon on it is a view. Both take their place
 * from the same medal object, so they move together.
 */
export const CardFront = memo(function CardFront({ d, index, learned, w, h }: FrontProps) {
  const { name, short, icon, colors, ink } = d;
  // Grows with the card up to a limit: a width of 300 gives 132, a width of 360 would give 158.4
  // and is held at 150.
  const wide = Math.min(150, 0.44 * w);
  // For a card of 300 by 500, wide is 132 and the medal lies at x 150, y 173.56 with size 87.12.
  // The memo keeps the object the same between renders, so Stock doesn't paint again when only
  // learned changes.
  const medal = useMemo(() => ({ x: w / 2, y: 0.36 * h + 16 - 0.17 * wide, size: 0.66 * wide }), [w, h, wide]);
  // The view is positioned by its corner, so half the glyph is subtracted from the medal's centre:
  // 42.24 wide at x 150 gives a left of 128.88.
  const glyph = 0.32 * wide;
  // Up to a font scale of 1.1 the sizes stay as written. Beyond that they shrink in inverse
  // proportion: at scale 2, room is 0.55 and the title's 26 becomes 14.3 before scaling.
  const room = Math.min(1, 1.1 / useFontScale()); // the picture above keeps its place
  return (
    <View style={[styles.face, styles.front]}>
      <Stock w={w} h={h} colors={colors} ink={ink} seed={seedOf(index)} medal={medal} index={index} />
      <View style={[styles.glyph, { left: medal.x - glyph / 2, top: medal.y - glyph / 2 }]}>
        <Icon name={icon} size={glyph} color={ink} />
      </View>
      <View style={styles.row}>
        <T variant="label" color={alpha(ink, 0.75)}>{`Card ${index + 1} of ${DISTORTIONS.length}`}</T>
        {learned && (
          <View style={[styles.learned, { borderColor: alpha(ink, 0.33) }]}>
            <Icon name="check-circle" size={14} color={ink} />
            <T variant="label" color={ink}>
              Learned
            </T>
          </View>
        )}
      </View>
      <View style={styles.title}>
        <T variant="display" size={26 * room} center numberOfLines={2} adjustsFontSizeToFit color={ink}>
          {name}
        </T>
        <T variant="bodyStrong" size={16 * room} center color={alpha(ink, 0.75)}>
          {short}
        </T>
        <View style={styles.hint}>
          <Icon name="gesture-tap" size={16} color={ink} />
          <T variant="caption" size={13 * room} color={ink}>
            Tap to flip · swipe for more
          </T>
        </View>
      </View>
    </View>
  );
});

/** A little deeper towards the lower corner; all the way to the theme's next surface, it would look dirty. */
function paperOf({ surface, surface2 }: Theme) {
  // A colour that can't be parsed counts as white in the mix. The first stop stays the theme's own
  // string, the same as the background of the face behind the paper.
  const [pale, deep] = [parseColor(surface) ?? WHITE, parseColor(surface2) ?? WHITE];
  return [surface, hex(mix(pale, deep, 0.3))] as const;
}

/**
 * Keyed by the theme's mode and passed to the paper as light; the dark value is far lower than the
 * light one.
 */
const SHEEN = { light: 0.5, dark: 0.06 };

export type BackProps = Size & {
  d: ThinkingTrap;
  /** How many questions there is room for: none, two or three. */
  level: 0 | 1 | 2;
  /**
   * Right answers first, then the total: [3, 4] is shown as "Quiz 3/4". Left out, the header has
   * no score.
   */
  acc?: readonly [right: number, total: number];
};

/**
 * Draws the side with the explanation. What changes with the room available is the text size, the
 * padding and the number of questions; the explanation, example and reframe always appear.
 */
export const CardBack = memo(function CardBack({ d, level, acc, w, h }: BackProps) {
  const theme = useTheme();
  const { name, icon, colors, what, example, reframe, caution } = d;
  // Larger system text leaves less room, so the height is divided by the font scale. A height of
  // 560 is roomy at scale 1, but at 1.25 it counts as 448 and becomes compact.
  const compact = h / useFontScale() < 480;
  const size = compact ? 13 : 15;
  // paperOf builds a new array on each call; without the memo, Stock would see new colours on
  // every render and record its picture again.
  const paper = useMemo(() => paperOf(theme), [theme]);
  // Level 2 gives three questions, or two beside a caution; level 1 gives two, or one. At level 0
  // nothing may be subtracted: slice(0, -1) would return all questions but the last instead of
  // none.
  const questions = d.ask.slice(0, [0, 2, 3][level] - (caution && level > 0 ? 1 : 0)); // a caution has the room of one
  return (
    <View style={[styles.face, { backgroundColor: theme.surface }]}>
      <Stock w={w} h={h} colors={paper} ink={d.ink} seed={7.3} light={SHEEN[theme.mode]} />
      <LinearGradient colors={colors} start={{ x: 0, y: 0 }} end={{ x: 1, y: 0 }} style={styles.strip} />
      <View style={[styles.text, compact ? styles.compact : styles.roomy]}>
        <View style={styles.row}>
          <Icon name={icon} size={20} color={trapColour(d, theme)} />
          <T variant="heading" numberOfLines={1} adjustsFontSizeToFit style={styles.grow}>
            {name}
          </T>
          {acc && (
            <T variant="caption" faint>
              Quiz {acc.join('/')}
            </T>
          )}
        </View>
        <T size={size} dim>
          {what}
        </T>
        <View style={[styles.example, { borderColor: colors[1] }]}>
          <T variant="quote" size={size + 1}>
            {example}
          </T>
        </View>
        {questions.length > 0 && (
          <T variant="label" faint style={!compact && styles.apart}>
            Ask yourself
          </T>
        )}
        {questions.map((question) => (
          <View key={question} style={styles.question}>
            <Icon name="help-circle-outline" size={15} color={theme.accent} />
            <T size={size} style={styles.grow}>
              {question}
            </T>
          </View>
        ))}
        {caution && (
          <T size={size} style={styles.caution}>
            {caution}
          </T>
        )}
        <View style={[styles.tip, { backgroundColor: theme.accentSoft }]}>
          <Icon name="lightbulb-on-outline" size={17} color={theme.accent} />
          <T size={size} style={styles.tipText}>
            {reframe}
          </T>
        </View>
      </View>
    </View>
  );
});

/**
 * The face clips its children, which gives the colour strip and the paper their rounded corners.
 * On the back, the tip's automatic top margin pushes it to the bottom, which works because text
 * fills the remaining height. The negative margins of the learned badge offset its padding, so the
 * header row hardly grows when it appears.
 */
const styles = StyleSheet.create({
  grow: { flex: 1 },
  face: { flex: 1, borderRadius: radius.xl, overflow: 'hidden' },
  front: { padding: space.xl, paddingBottom: 36, justifyContent: 'space-between' },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.sm },
  learned: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    marginVertical: -space.xs,
    paddingHorizontal: space.sm,
    paddingVertical: 3,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
    backgroundColor: 'rgba(255,255,255,0.6)',
  },
  glyph: { position: 'absolute' },
  title: { alignItems: 'center', gap: space.xs },
  hint: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginTop: space.md, opacity: 0.8 },
  strip: { height: 6 },
  text: { flex: 1 },
  compact: { padding: 22, paddingTop: 20, paddingBottom: 26, gap: 6 },
  roomy: { padding: 28, paddingBottom: 36, gap: space.md },
  example: { paddingLeft: space.md, borderLeftWidth: 3 },
  apart: { marginTop: space.xs },
  question: { flexDirection: 'row', gap: space.sm },
  caution: { fontFamily: fonts.semibold },
  tip: { flexDirection: 'row', gap: space.sm, marginTop: 'auto', padding: space.md, borderRadius: radius.md },
  tipText: { flex: 1, fontFamily: fonts.semibold },
});
