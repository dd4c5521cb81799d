// Without this page the router shows a list of its files here.
export { NotFound as default } from '@/start/NotFound';
