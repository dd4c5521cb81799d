/** Words that can be read in the dark and light no room. */
export const INK = { main: '#CFC6B4', dim: '#8A8273', faint: '#57514A' };

export const NIGHT = '#04050B';
export const AMBER = '#D9A866';
export const PALE_AMBER = '#F2DDB4';

export const amber = (opacity: number) => `rgba(217,168,102,${opacity})`;
