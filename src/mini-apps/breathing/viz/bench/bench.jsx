export { Gallery as Bench } from '../Gallery';
