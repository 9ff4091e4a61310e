import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function VideoConsultScreen() {
  return <NotBuiltYet name="Call" />;
}
