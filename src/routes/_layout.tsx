export { ErrorScreen as ErrorBoundary } from '@/components/shell/ErrorScreen';
export { RootLayout as default } from '@/components/shell/RootLayout';
