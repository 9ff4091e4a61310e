import { deployment } from '../deployment';
import { LegalPage } from './LegalPage';

export const TermsOfServiceScreen = () => (
  <LegalPage
    title="Terms of Service"
    caption="The role agreement that you signed when your account was activated binds your professional practice. These terms stand beside it."
    sections={SECTIONS}
  />
);

const SECTIONS = [
  {
    heading: '1. Acceptance of Terms',
    paragraphs: [
      `These terms are an agreement between you and the operator of the platform: ${deployment.operator}. By using Quenmara you accept them. If you do not agree with them, you may not use it.`,
      'Our infrastructure is in the United States, so data is stored and processed outside Nigeria; the Privacy Policy explains this. You must not tell a patient that their data stays in Nigeria.',
    ],
  },
  {
    heading: '2. Medical Disclaimer',
    paragraphs: [
      'Quenmara connects medical professionals with patients. The software itself gives no medical advice: clinical decisions are the sole responsibility of the licensed providers who use it.',
    ],
  },
  {
    heading: '3. User Responsibilities',
    paragraphs: [
      'Keep the credentials of your account confidential. You are responsible for all activity under your account, and for registration and profile information that is accurate and complete.',
    ],
  },
  {
    heading: '4. Acceptable Use',
    paragraphs: [
      'Do not misuse the platform: no attempts at unauthorised access, no harmful code, and nothing that is against the law.',
    ],
  },
  {
    heading: '5. Limitation of Liability',
    paragraphs: [
      'To the extent that the law allows, we are not liable for indirect, incidental, special, consequential or punitive damages that come from using the service or from being unable to use it.',
    ],
  },
];
