import { webUrl } from '@/components/shell/navigation/openWeb';

/** Who runs the platform and where they are reached. Each deployment says so in the settings of its build. */
export const deployment = {
  /** Legal name, country of incorporation, registration number and registered office. */
  operator: process.env.EXPO_PUBLIC_OPERATOR || 'the company named in your role agreement',
  cloudProvider: process.env.EXPO_PUBLIC_CLOUD_PROVIDER || 'our cloud provider',
  privacyEmail: process.env.EXPO_PUBLIC_PRIVACY_EMAIL,
  regulatorEmail: process.env.EXPO_PUBLIC_REGULATOR_EMAIL,
  /** In international form, digits only; without it the person chooses whom to write to. */
  onboardingWhatsApp: process.env.EXPO_PUBLIC_ONBOARDING_WHATSAPP ?? '',
};

/** Where the counter app is had while it is in beta. */
export const getCounterHandoffFallbackUrl = (platform = 'android'): string =>
  platform === 'android'
    ? process.env.EXPO_PUBLIC_COUNTER_ANDROID_URL || webUrl('/counter/android')
    : process.env.EXPO_PUBLIC_COUNTER_BETA_URL || webUrl('/counter/beta');
