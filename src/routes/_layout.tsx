export { ErrorScreen as ErrorBoundary } from '@/components/shell/boot/ErrorScreen';
export { RootLayout as default } from '@/components/shell/boot/RootLayout';
