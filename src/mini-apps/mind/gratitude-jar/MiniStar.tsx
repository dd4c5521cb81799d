import Svg, { Polygon } from 'react-native-svg';

const POINTS = Array.from({ length: 10 }, (_, k) => {
  const angle = -Math.PI / 2 + (k * Math.PI) / 5;
  const radius = k % 2 ? 6.2 : 11;
  return `${12 + radius * Math.cos(angle)},${12 + radius * Math.sin(angle)}`;
}).join(' ');

export const MiniStar = ({ color, filled }: { color: string; filled: boolean }) => (
  <Svg width={28} height={28} viewBox="0 0 24 24" aria-hidden>
    <Polygon points={POINTS} stroke={color} strokeWidth={1.6} strokeLinejoin="round" fill={filled ? color : 'none'} />
  </Svg>
);
