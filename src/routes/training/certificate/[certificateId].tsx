import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function TrainingCertificateScreen() {
  return <NotBuiltYet name="Training certificate" />;
}
