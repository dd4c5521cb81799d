export { NotFound as default } from '@/start/NotFound';
