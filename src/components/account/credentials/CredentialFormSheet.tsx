import { practitionerApi } from '@/core/api/endpoints/practitioners';
import { fieldsOf, text } from '@/core/base/readers';
import { inWords } from '@/core/rules/words';
import type { ProfessionalCredential } from '@/core/session/practitioner';
import { documentPicker, type PickedDocument } from '@/platform/documentPicker';
import { filePart } from '@/platform/filePart';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { RadioRows } from '@/ui/fields/RadioRows';
import { useAction } from '@/ui/sending/useAction';
import { useDraft } from '@/ui/sending/useDraft';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import {
  AUTHORITY_BY_LICENCE_TYPE,
  credentialTypeForRole,
  LICENCE_AUTHORITY_OPTIONS,
  LICENCE_TYPE_OPTIONS,
  type LicenceAuthority,
  type LicenceType,
  parseExpiry,
  registryLine,
} from './licences';

interface CredentialFormSheetProps {
  visible: boolean;
  onClose: () => void;
  onSaved: () => unknown;
  role?: string;
  /** The licence that is renewed; a new one is added without it. */
  renewing?: ProfessionalCredential;
}

interface Draft {
  type: LicenceType;
  authority: LicenceAuthority;
  registrationNumber: string;
  expiry: string;
  evidence?: PickedDocument;
}

const MAX_BYTES = 10 * 1024 * 1024;

/**
 * A licence that its holder submits or renews. What was entered waits there until it was sent: give it the licence as its
 * `key`.
 */
export function CredentialFormSheet({ visible, onClose, onSaved, role, renewing }: CredentialFormSheetProps) {
  const blank = (): Draft => {
    const type = credentialTypeForRole(role);
    return { type, authority: AUTHORITY_BY_LICENCE_TYPE[type], registrationNumber: '', expiry: '' };
  };
  const [draft, setDraft, sendDraft] = useDraft(`licence ${renewing?.credentialId ?? ''}`, blank());
  const change = (changed: Partial<Draft>) => setDraft((now) => ({ ...now, ...changed }));
  const { run, busy } = useAction();
  const isLocked = busy('submit');

  const attach = () =>
    run('attach', () => documentPicker.pick(['application/pdf', 'image/*']), {
      word: () => 'Could not open document picker',
      then: (evidence) => {
        if (!evidence) return;
        if ((evidence.size ?? 0) > MAX_BYTES) toast.error('Licence document must be 10 MB or smaller');
        else change({ evidence });
      },
    });
  const submit = () =>
    run('submit', () => sendDraft(() => send(draft, renewing)), {
      check: () => faultOf(draft, renewing),
      ok: renewing ? 'Licence renewal submitted' : 'Licence submitted for verification',
      fail: 'Could not save your licence',
      then: onClose,
      refresh: onSaved,
    });

  const title = renewing ? `Renew ${inWords(renewing.type)} licence` : 'Add your licence';
  const { evidence } = draft;
  return (
    <Sheet visible={visible} onClose={onClose} title={title} locked={isLocked}>
      <Stack gap="base">
        <Card elevation="none" padding={12}>
          <Caption text="What you enter here is a claim, not a verification. An administrator checks it against the registry; until then your access follows your facility's onboarding grace period. Entering false registration details is a professional-conduct matter." />
        </Card>
        {renewing ? (
          <Card elevation="none" gap="xs">
            <Text variant="bodyMedium">{registryLine(renewing)}</Text>
            <Caption text="Renewing keeps the same registration number. To change it, add a new licence instead." />
          </Card>
        ) : (
          <>
            <RadioRows
              label="Licence type"
              options={LICENCE_TYPE_OPTIONS}
              value={draft.type}
              onChange={(type) => change({ type, authority: AUTHORITY_BY_LICENCE_TYPE[type] })}
            />
            <RadioRows
              label="Issuing authority"
              options={LICENCE_AUTHORITY_OPTIONS}
              value={draft.authority}
              onChange={(authority) => change({ authority })}
            />
            <Input
              label="Registration number"
              autoCapitalize="characters"
              autoCorrect={false}
              value={draft.registrationNumber}
              onChangeText={(registrationNumber) => change({ registrationNumber })}
            />
          </>
        )}
        <Input
          label="Expires on (YYYY-MM-DD)"
          placeholder="2027-06-30"
          keyboardType="numbers-and-punctuation"
          autoCorrect={false}
          value={draft.expiry}
          onChangeText={(expiry) => change({ expiry })}
        />
        <Button
          label={evidence ? `Attached: ${nameOf(evidence)}` : 'Attach licence document (PDF or photo)'}
          variant="outline"
          disabled={busy()}
          onPress={() => void attach()}
        />
        <Button
          label={renewing ? 'Submit renewal' : 'Submit licence'}
          size="lg"
          loading={busy('submit')}
          onPress={() => void submit()}
        />
        <Button label="Cancel" variant="ghost" disabled={isLocked} onPress={onClose} />
      </Stack>
    </Sheet>
  );
}

const nameOf = ({ name }: PickedDocument) => name || 'licence-evidence.jpg';

function faultOf({ expiry, registrationNumber }: Draft, renewing?: ProfessionalCredential): string | undefined {
  const parsed = parseExpiry(expiry);
  if ('error' in parsed) return parsed.error;
  const isNamed = renewing || registrationNumber.trim().length >= 3;
  return isNamed ? undefined : 'Enter your registration number exactly as the registry has it';
}

async function send(draft: Draft, renewing?: ProfessionalCredential): Promise<unknown> {
  const { type, authority, registrationNumber, expiry, evidence } = draft;
  const parsed = parseExpiry(expiry);
  if ('error' in parsed) throw new Error(parsed.error);
  const documentUrl = evidence && (await upload(evidence));
  const claim = { ...parsed, verificationMethod: 'document_only' as const, documentUrl };
  return renewing
    ? practitionerApi.renewCredential(renewing.credentialId, claim)
    : practitionerApi.addCredential({ type, authority, registrationNumber: registrationNumber.trim(), ...claim });
}

/** A second try names the same document: sent up anew, it would make the licence another one to the server. */
const uploads = new WeakMap<PickedDocument, string>();

async function upload(evidence: PickedDocument): Promise<string | undefined> {
  const known = uploads.get(evidence);
  if (known) return known;
  const form = new FormData();
  form.append('document', await filePart(evidence.uri, nameOf(evidence), evidence.type || 'image/jpeg'));
  const address = text(fieldsOf(await practitionerApi.uploadCredentialDocument(form)).documentUrl);
  if (address) uploads.set(evidence, address);
  return address;
}
