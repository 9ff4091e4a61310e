import type { ExpoConfig } from 'expo/config';

const inter = ['400Regular', '500Medium', '600SemiBold', '700Bold', '800ExtraBold'].map(
  (face) => `node_modules/@expo-google-fonts/inter/${face}/Inter_${face}.ttf`,
);

// Pages of the platform's web site that are this app's business alone: all others stay with the browser.
const ownPages = ['/pro/', '/enrollment', '/practice/join', '/practice/verify-email', '/auth/facility-setup'];
const [, webHost] = /^https:\/\/([^/:]+)/.exec(process.env.EXPO_PUBLIC_API_URL || 'https://quenmara.example') ?? [];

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
    intentFilters: webHost
      ? [
          {
            action: 'VIEW',
            category: ['BROWSABLE', 'DEFAULT'],
            autoVerify: true,
            data: ownPages.map((pathPrefix) => ({ scheme: 'https', host: webHost, pathPrefix })),
          },
        ]
      : [],
  },
  web: { bundler: 'metro', output: 'single', name: 'Quenmara Pro' },
  plugins: [
    ['expo-router', { root: 'src/routes', sitemap: false }],
    'expo-secure-store',
    'expo-notifications',
    ['expo-font', { fonts: inter }],
    // Photos come from the library, whose own window hands over the chosen one alone.
    ['expo-image-picker', { cameraPermission: false, microphonePermission: false }],
  ],
  experiments: { typedRoutes: true, reactCompiler: true },
};

export default config;
