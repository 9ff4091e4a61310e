import { practiceOnboardingApi } from '@/core/api/endpoints/practiceSetup';
import type { ReadResult } from '@/core/data/useReading';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { haptic } from '@/ui/haptic';
import { Scroller } from '@/ui/screens/Scroller';
import { useAction } from '@/ui/sending/useAction';
import { useRecordFields } from '@/ui/sending/useRecordFields';
import { Skeleton } from '@/ui/Skeleton';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { AGREEMENT_TITLE, type PracticeAgreement } from './agreement';
import { StepCard } from './StepCard';

interface AgreementStepProps {
  agreement: ReadResult<PracticeAgreement | null>;
  signed: boolean;
  onSigned: () => void;
  refresh: () => unknown;
}

export function AgreementStep({ agreement: { data, loading }, signed, onSigned, refresh }: AgreementStepProps) {
  const { fields, bind, reset } = useRecordFields({ fullName: '' }, 'practice agreement');
  const { run, busy } = useAction();
  if (loading) {
    return (
      <Card>
        <Skeleton height={180} />
      </Card>
    );
  }
  if (!data) {
    return <StepCard title={AGREEMENT_TITLE} description="We could not load the agreement. Pull down to try again." />;
  }

  const { title, version, sections } = data;
  const fullName = fields.fullName.trim();
  const send = async () => {
    await practiceOnboardingApi.signAgreement({ version, accepted: true, fullName });
    haptic.medium();
    reset();
  };
  const sign = () =>
    run('sign', send, {
      check: () => fullName.length < 3 && 'Type your full name to sign',
      fail: 'We could not record your signature',
      then: onSigned,
      refresh,
    });

  return (
    <StepCard title={title} description={`Version ${version}. Read it in full before signing.`}>
      <Card sunken>
        <Scroller maxHeight={260}>
          <Stack>
            {sections.map(({ heading, body }, place) => (
              <Stack key={place} gap="xs">
                <Text variant="label">{heading}</Text>
                <Text>{body}</Text>
              </Stack>
            ))}
          </Stack>
        </Scroller>
      </Card>
      {signed ? (
        <Caption text="Signed." tone="success" />
      ) : (
        <>
          <Input label="Type your full name to sign" autoCapitalize="words" {...bind('fullName')} />
          <Button label="I accept and sign" loading={busy()} onPress={sign} />
        </>
      )}
    </StepCard>
  );
}
