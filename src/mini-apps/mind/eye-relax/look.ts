/** The same in every theme: a tired eye wants the dark. */
export const NIGHT = ['#060817', '#0D1230'];
export const INK = '#E8ECFF';
export const DIM = 'rgba(232,236,255,0.66)';
export const ACCENT = '#8CC8FF';
export const RING = ['#8CC8FF', '#9FD4C8', '#7FB9D9', '#8CC8FF'];
