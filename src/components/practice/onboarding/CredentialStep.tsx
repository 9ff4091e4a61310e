import { practiceOnboardingApi } from '@/core/api/endpoints/practiceSetup';
import { getErrorMessage } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import { readDay, valueOf } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { useAction } from '@/ui/sending/useAction';
import { useRecordFields } from '@/ui/sending/useRecordFields';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import { pickLicenceDocument, pickLicencePhoto, type LicenceFile } from './licenceFile';
import { StepCard } from './StepCard';
import type { SavedStepProps } from './steps';

export function CredentialStep({ me, onSaved, refresh }: SavedStepProps) {
  const { registrationNumber = '', expiresAt = '', ...attached } = me.credentialDraft;
  const { fields, set, bind, reset } = useRecordFields(
    {
      number: registrationNumber,
      day: expiresAt.slice(0, 10),
      documentName: attached.documentName ?? '',
      documentUrl: attached.documentUrl ?? '',
    },
    'practice credential',
  );
  const { documentName, documentUrl } = fields;
  const { run, busy } = useAction({ thing: 'practice registration' });

  const attach = async (pick: () => Promise<LicenceFile | undefined>, ok: string, fail: string) => {
    const file = await pick().catch((failure: unknown) => toast.error(getErrorMessage(failure, fail)));
    if (!file) return;
    const upload = async () => {
      const stored = fieldsOf(await practiceOnboardingApi.uploadCredentialDocument(file));
      // It belongs to the application, whichever step is open by now.
      set('documentName', text(stored.documentName) ?? '');
      set('documentUrl', text(stored.documentUrl) ?? '');
    };
    await run('upload', upload, { ok, fail, buzz: 'success' });
  };

  const save = () => {
    const number = fields.number.trim();
    const day = valueOf(readDay(fields.day));
    const credential = {
      registrationNumber: number,
      expiresAt: `${day}T00:00:00.000Z`,
      documentName: documentName || undefined,
      documentUrl: documentUrl || undefined,
    };
    void run('save', () => practiceOnboardingApi.saveCredential(credential).then(reset), {
      check: () =>
        number ? !day && 'Enter the licence end date as YYYY-MM-DD' : 'Enter your MDCN registration number',
      fail: 'We could not save your MDCN registration',
      then: onSaved,
      refresh,
    });
  };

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
