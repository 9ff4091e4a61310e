import { openWeb, webUrl } from '@/components/shell/navigation/openWeb';
import { Card } from '@/ui/Card';
import { Pressable } from '@/ui/Pressable';
import { Text } from '@/ui/Text';

import { deployment } from '../deployment';
import { LegalPage } from './LegalPage';

export function PrivacyPolicyScreen() {
  const address = webUrl('/privacy');
  return (
    <LegalPage title="Privacy Policy" sections={SECTIONS}>
      <Pressable role="link" onPress={() => openWeb(address)}>
        <Card tone="primary" tinted elevation="none">
          <Text variant="label" tone="primary">
            {`View full Privacy Policy at ${address} →`}
          </Text>
        </Card>
      </Pressable>
    </LegalPage>
  );
}

const { operator, cloudProvider, privacyEmail, regulatorEmail } = deployment;

const SECTIONS = [
  {
    heading: 'Who operates Quenmara',
    paragraphs: [
      `Quenmara is operated by ${operator}. For a clinical record that you create, your facility or practice is the controller and we process the record on its behalf. Questions about data protection go to ${privacyEmail || 'our privacy team'}. You may also contact the Nigeria Data Protection Commission${regulatorEmail ? ` (${regulatorEmail})` : ''}.`,
    ],
  },
  {
    heading: 'Data is stored outside Nigeria',
    paragraphs: [
      `The platform runs on the infrastructure of ${cloudProvider} in the United States. Patient and staff data are stored and processed there, so they leave Nigeria. We do not claim that the United States offers adequate protection; we rely on written data-protection terms with our cloud provider and our other processors. Tell patients this when they ask, and never tell them that their data stays in Nigeria.`,
    ],
  },
  {
    heading: '1. Information We Collect',
    paragraphs: [
      'We collect the personal, medical and usage information that our services need, such as your profile, consultation histories and facility records.',
    ],
  },
  {
    heading: '2. How We Use Your Information',
    paragraphs: [
      'We use it to run telehealth consultations, facility queues and laboratory orders, and to let a care team communicate.',
    ],
  },
  {
    heading: '3. Data Sharing',
    paragraphs: [
      "Medical records go only to authorised personnel who are directly involved in a person's care, such as doctors, nurses and laboratory staff. We do not sell personal data.",
    ],
  },
  {
    heading: '4. Security',
    paragraphs: [
      'Data is encrypted in transit and, by our cloud provider, at rest. Access to records depends on your role and is logged. We handle health information in line with the Nigeria Data Protection Act 2023 and the NDPR.',
    ],
  },
  {
    heading: '5. Your Rights',
    paragraphs: [
      'You may see, correct and delete your personal information: through our privacy team, on the account deletion screen of this app, or with the account tools of the web dashboard.',
    ],
  },
];
