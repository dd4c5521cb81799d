export { default } from '@/mini-apps/coming';
