/*
 * Draws a pictogram by name, from vector parts if GLYPHS has the name and otherwise from the icon
 * font. Both ways share one size and ink, but most of a text style means nothing to a drawing, so
 * the vector way passes on just its placement.
 */
import type { ComponentProps } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';
import { useTheme } from '../look/theme';
import { FontIcon } from './fontIcon';
import { GLYPHS, type GlyphPart } from './glyphs';

export type IconProps = { name: string; size?: number; color?: string; style?: StyleProp<TextStyle> };

/** A pictogram, by its Material Design name. Screen readers pass it over: the control that holds it has the label. */
export function Icon({ name, size = 22, color, style }: IconProps) {
  const theme = useTheme();
  const ink = color ?? theme.text;
  // hasOwn keeps out what objects inherit: a name like "toString" would otherwise find a function.
  const glyph = Object.hasOwn(GLYPHS, name) ? GLYPHS[name] : undefined;
  if (!glyph) {
    if (!(name in FontIcon.glyphMap)) console.error(`No icon is called "${name}". The font gets new ones by npm run assets.`);
    return <FontIcon name={name as FontIconName} size={size} color={ink} style={style} aria-hidden />;
  }
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" style={placement(style)} aria-hidden>
      {glyph.parts.map((part) => (
        <Shape key={JSON.stringify(part)} part={part} ink={ink} weight={glyph.weight} />
      ))}
    </Svg>
  );
}

type FontIconName = ComponentProps<typeof FontIcon>['name'];

function Shape({ part, ink, weight = 1 }: { part: GlyphPart; ink: string; weight?: number }) {
  const paint = part.tint
    ? { fill: ink, fillOpacity: 0.2 }
    : part.fill
      ? { fill: ink }
      : { fill: 'none', stroke: ink, strokeWidth: 1.75 * weight, strokeLinecap: 'round' as const, strokeLinejoin: 'round' as const };
  // A part is told by the key it carries, so each must have exactly one of d, c and r.
  if ('d' in part) return <Path d={part.d} {...paint} />;
  if ('c' in part) return <Circle cx={part.c[0]} cy={part.c[1]} r={part.c[2]} {...paint} />;
  const [x, y, width, height, rx] = part.r;
  return <Rect x={x} y={y} width={width} height={height} rx={rx} {...paint} />;
}

const PLACEMENT = [
  'margin',
  'marginLeft',
  'marginRight',
  'marginTop',
  'marginBottom',
  'marginHorizontal',
  'marginVertical',
  'alignSelf',
  'position',
  'top',
  'left',
  'right',
  'bottom',
  'opacity',
  'transform',
];

/** What a style made for text can tell a drawing: where it stands. */
const placement = (style: StyleProp<TextStyle>): ViewStyle =>
  Object.fromEntries(Object.entries(StyleSheet.flatten(style) ?? {}).filter(([key]) => PLACEMENT.includes(key)));
