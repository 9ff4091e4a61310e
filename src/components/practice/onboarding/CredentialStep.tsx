import { useState } from 'react';

import type { PracticeMe } from '@/components/shell/access/practiceMe';
import { practiceOnboardingApi } from '@/core/api/endpoints/practiceSetup';
import { getErrorMessage } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import { readDay, valueOf } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/Input';
import { SmallButtons } from '@/ui/SmallButtons';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';
import { useAction } from '@/ui/useAction';
import { useFields } from '@/ui/useFields';

import { pickLicenceDocument, pickLicencePhoto, type LicenceFile } from './licenceFile';
import { StepCard } from './StepCard';
import type { OnDone } from './steps';

export function CredentialStep({ me, onSaved }: { me: PracticeMe; onSaved: OnDone }) {
  const { registrationNumber = '', expiresAt = '', ...attached } = me.credentialDraft;
  const { fields, bind } = useFields({ number: registrationNumber, day: expiresAt.slice(0, 10) });
  const [licence, setLicence] = useState(attached);
  const { run, busy } = useAction();

  const attach = async (pick: () => Promise<LicenceFile | undefined>, ok: string, fail: string) => {
    const file = await pick().catch((failure: unknown) => toast.error(getErrorMessage(failure, fail)));
    if (!file) return;
    await run('upload', () => practiceOnboardingApi.uploadCredentialDocument(file).then(fieldsOf), {
      ok,
      fail,
      buzz: 'success',
      then: ({ documentName, documentUrl }) =>
        setLicence({ documentName: text(documentName), documentUrl: text(documentUrl) }),
    });
  };

  const save = () => {
    const number = fields.number.trim();
    const day = valueOf(readDay(fields.day));
    const credential = { registrationNumber: number, expiresAt: `${day}T00:00:00.000Z`, ...licence };
    void run('save', () => practiceOnboardingApi.saveCredential(credential), {
      check: () =>
        number ? !day && 'Enter the licence end date as YYYY-MM-DD' : 'Enter your MDCN registration number',
      fail: 'We could not save your MDCN registration',
      then: onSaved,
    });
  };

  const { documentName } = licence;
  return (
    <StepCard
      title="Your MDCN registration"
      description="Upload your current annual MDCN practicing licence image or document for verification against the MDCN register."
    >
      <Input label="MDCN registration number" autoCapitalize="characters" {...bind('number')} />
      <Input
        label="End of your current practising licence year"
        placeholder="YYYY-MM-DD"
        helperText="Your consulting and prescribing privileges carry this same expiry date. When it passes they stop automatically until a renewal is verified."
        autoCapitalize="none"
        {...bind('day')}
      />
      <Card elevation="none" tone={documentName ? 'success' : undefined} tinted gap="sm">
        <Text variant="label">
          {documentName ? `✓ Attached: ${documentName}` : 'Attach MDCN Practicing Licence (image or PDF)'}
        </Text>
        <SmallButtons
          variant="outline"
          buttons={[
            {
              label: documentName ? 'Replace photo' : 'Upload image',
              loading: busy('upload'),
              onPress: () => attach(pickLicencePhoto, 'MDCN licence attached', 'Could not upload MDCN licence photo'),
            },
            {
              label: 'Upload PDF',
              loading: busy('upload'),
              onPress: () => attach(pickLicenceDocument, 'MDCN document attached', 'Could not attach MDCN document'),
            },
          ]}
        />
      </Card>
      <Button
        label={Object.values(me.credentialDraft).some(Boolean) ? 'Update registration' : 'Save registration'}
        loading={busy('save')}
        // Saved now, the registration would go without the licence that is on its way.
        disabled={busy('upload')}
        onPress={save}
      />
    </StepCard>
  );
}
