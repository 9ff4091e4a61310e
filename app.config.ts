import type { ExpoConfig } from 'expo/config';

const config: ExpoConfig = {
  name: 'Quenmara Pro',
  slug: 'quenmara-pro',
  scheme: 'quenmara-pro',
  version: '1.0.0',
  platforms: ['android', 'web'],
  userInterfaceStyle: 'automatic',
  android: {
    package: 'com.quenmara.pro',
    // What the app keeps on the device is patient data: it must not reach a cloud backup.
    allowBackup: false,
    permissions: ['INTERNET', 'ACCESS_NETWORK_STATE', 'POST_NOTIFICATIONS', 'VIBRATE'],
    blockedPermissions: ['SYSTEM_ALERT_WINDOW', 'READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE'].map(
      (name) => `android.permission.${name}`,
    ),
  },
  web: { bundler: 'metro', output: 'single', name: 'Quenmara Pro' },
  plugins: [['expo-router', { root: 'src/routes' }], 'expo-secure-store', 'expo-notifications', 'expo-font'],
  experiments: { typedRoutes: true, reactCompiler: true },
};

export default config;
