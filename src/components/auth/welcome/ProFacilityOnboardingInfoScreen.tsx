import { router } from 'expo-router';

import { openWeb, webUrl } from '@/components/shell/navigation/openWeb';
import { BackNav } from '@/ui/BackNav';
import { BrandLogoMark } from '@/ui/BrandLogoMark';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Disc } from '@/ui/Disc';
import { haptic } from '@/ui/haptic';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useIsWide } from '@/ui/useCentred';

import { deployment } from '../deployment';

/** How a site or a solo doctor joins the platform. */
export function ProFacilityOnboardingInfoScreen() {
  const isWide = useIsWide();

  const register = (track?: string) => {
    haptic.select();
    router.push({ pathname: '/(auth)/register', params: { track } });
  };
  const open = (address: string) => {
    haptic.select();
    void openWeb(address);
  };

  return (
    <Screen
      title="Get your facility on Quenmara"
      subtitle="One record per patient, shared with consent across every place that treats them."
      headerLeft={<BackNav fallback="/landing" />}
      maxWidth={isWide ? 'none' : undefined}
      gap="base"
      scroll
    >
      <Card tone="primary" tinted gap="md">
        <Row gap="md">
          <BrandLogoMark size={44} variant="pro" />
          <Stack gap="sm" grow>
            <Text variant="heading" role="heading">
              Free to join & run
            </Text>
            <StatusBadge label="Verified Onboarding" tone="success" dot={false} />
          </Stack>
        </Row>
        <Caption text="Healthcare sites and solo doctors pay no licence and no monthly access fees. The web console, the Quenmara Pro app for phones and tablets and the Quenmara Counter point of sale all work from one shared clinical network." />
        <Row equal={300} gap="md">
          <Button label="Create Radiology Workspace In-App" onPress={() => register('radiology_center')} />
          <Button label="Register Any Facility / Solo Practice" variant="secondary" onPress={() => register()} />
        </Row>
      </Card>

      <Card title="What runs on Quenmara" gap="md">
        <Caption text="Every facility type gets purpose-built workflows rather than generic forms." />
        <Row gap="md" align="stretch" equal={isWide ? 340 : 600}>
          {SITES.map(({ emoji, name, apps, work }) => (
            <Card key={name} sunken gap="xs">
              <Text variant="label">{`${emoji} ${name}`}</Text>
              <Caption tone="primary" text={apps} />
              <Caption text={work} />
            </Card>
          ))}
        </Row>
      </Card>

      <Card title="How onboarding works" gap="md">
        {STEPS.map(({ title, caption }, index) => (
          <Row key={title} gap="md" align="start">
            <Disc mark={index + 1} label={`Step ${index + 1}`} />
            <Stack gap="xs" grow>
              <Text variant="label">{title}</Text>
              <Caption text={caption} />
            </Stack>
          </Row>
        ))}
        <Button label="Full facility guide & registration" onPress={() => open(webUrl('/onboarding-info'))} />
        <Row gap="md" equal>
          <Button label="What it costs" variant="outline" onPress={() => open(webUrl('/pricing'))} />
          <Button label="WhatsApp Team" variant="outline" onPress={() => open(TEAM_CHAT)} />
        </Row>
      </Card>

      <Card gap="md">
        <Text variant="label" tone="primary">
          Already invited?
        </Text>
        <Caption text="When your facility is on Quenmara already, its administrator invites you. There is nothing to register: just log in." />
        <Button label="Go to log in" variant="outline" onPress={() => router.replace('/(auth)/login')} />
      </Card>
    </Screen>
  );
}

const TEAM_CHAT = `https://wa.me/${deployment.onboardingWhatsApp}?text=Hello%20Quenmara%20Onboarding%20Team`;

const SITES = [
  {
    emoji: '🏥',
    name: 'Hospitals',
    apps: 'Web + Pro Tablet/Phone',
    work: 'Admissions, wards and beds, medication rounds, theatre, intensive care, maternity, referrals and discharge.',
  },
  {
    emoji: '🩺',
    name: 'Clinics',
    apps: 'Web + Pro + Care Station',
    work: 'Bookings, the walk-in queue, consultations, clinical notes, prescriptions and front-desk checkout.',
  },
  {
    emoji: '💊',
    name: 'Pharmacies',
    apps: 'Counter POS + Web + Pro',
    work: 'Incoming prescriptions, dispensing verification, expiry alerts, point of sale and courier dispatch.',
  },
  {
    emoji: '🏪',
    name: 'Patent medicine stores (PPMVs)',
    apps: 'Counter POS + Central Rx Cover',
    work: 'An over-the-counter point of sale, with central pharmacists watching over prescriptions and State / PCN tracking.',
  },
  {
    emoji: '🔬',
    name: 'Laboratories',
    apps: 'Web + Pro Lab Worklist',
    work: 'Orders from any clinician, specimen labels, verified result entry behind a sign-off gate and turnaround tracking.',
  },
  {
    emoji: '📡',
    name: 'Radiology centres',
    apps: 'Web + Pro Imaging Queue',
    work: 'Imaging orders, slot scheduling, image upload and reports straight back to the clinician who ordered them.',
  },
  {
    emoji: '🏡',
    name: 'Care homes',
    apps: 'Web + Pro Tablet Rounds',
    work: 'Residents, care plans, scheduled medication rounds, daily vitals and structured incident reports.',
  },
  {
    emoji: '👨‍⚕️',
    name: 'Independent solo practices',
    apps: 'Quenmara Pro Mobile',
    work: 'Your own patient panel, video and chat visits, e-prescriptions and your wallet, on your phone.',
  },
];

const STEPS = [
  {
    title: 'Tell us about the facility',
    caption: `Its name, site type, location and primary contact, in about two minutes on ${webUrl('/join')}.`,
  },
  {
    title: 'We verify the business',
    caption:
      "We check the facility's and the owner's credentials before activation, so that partner sites can trust every handover.",
  },
  {
    title: 'Your admin workspace is created',
    caption: 'You invite doctors, pharmacists, nurses and laboratory staff by role, with MFA and audit trails.',
  },
  {
    title: 'Go live on your own terms',
    caption:
      'Switch on the clinical modules, courier delivery and the Central or Facility support mode that you choose.',
  },
];
