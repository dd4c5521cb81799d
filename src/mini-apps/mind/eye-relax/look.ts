/** The same in every theme: a tired eye wants the dark. */
export const NIGHT = ['#060817', '#0D1230'];
export const INK = '#E8ECFF';
export const DIM = 'rgba(232,236,255,0.66)';
export const ACCENT = '#8CC8FF';
/** White glass over the night. It is denser than it looks: a light that passes behind it must not hide the words. */
export const GLASS = { panel: 'rgba(37,41,62,0.72)', button: 'rgba(54,57,77,0.78)' };
/** Around words that the light may pass. */
export const HALO = { textShadowColor: '#060817', textShadowRadius: 8, textShadowOffset: { width: 0, height: 0 } };
export const RING = ['#8CC8FF', '#9FD4C8', '#7FB9D9', '#8CC8FF'];
