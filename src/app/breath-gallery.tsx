export { default } from '@/mini-apps/breathing/viz/proto';
