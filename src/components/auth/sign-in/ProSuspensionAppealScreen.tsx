import { router } from 'expo-router';
import { useState } from 'react';

import { useCareStationStore } from '@/core/api/careStation';
import { supportApi } from '@/core/api/endpoints/support';
import { getErrorCode, getErrorMessage } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { goBackOr } from '@/ui/screens/goBackOr';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { useAction } from '@/ui/sending/useAction';
import { compact, useFields } from '@/ui/sending/useFields';

import { ProAuthShell } from '../ProAuthShell';

/** Asks for a review of a suspended account, whose holder can't sign in. */
export function ProSuspensionAppealScreen() {
  const link = useRouteParams();
  const { fields, bind } = useFields({ identifier: text(link.identifier) ?? '', reason: '', details: '' });
  const [reference, setReference] = useState<string>();
  const [notSuspended, setNotSuspended] = useState<string>();
  const { run, busy } = useAction();

  const identifier = fields.identifier.trim();
  const reason = fields.reason.trim();
  const submit = () =>
    run(
      'appeal',
      () => {
        setNotSuspended(undefined);
        const details = compact({ details: fields.details });
        return supportApi.submitSuspensionAppeal({ identifier, reason, ...details, channel: 'mobile_pro' });
      },
      {
        check: () => (!identifier || !reason) && 'Enter your account email or phone and your appeal reason.',
        fail: 'Could not submit suspension appeal.',
        refusals: { ACCOUNT_NOT_SUSPENDED: null, APPEAL_ALREADY_PENDING: null },
        then: (answer) => {
          const { referenceCode, ticketReference, ticketId } = fieldsOf(answer);
          setReference(text(referenceCode, ticketReference, ticketId) ?? 'OPEN');
        },
        otherwise: (failure) => {
          const code = getErrorCode(failure);
          if (code === 'ACCOUNT_NOT_SUSPENDED') setNotSuspended(getErrorMessage(failure, NOT_SUSPENDED));
          if (code === 'APPEAL_ALREADY_PENDING') {
            setReference(text(fieldsOf(fieldsOf(failure).data).ticketReference) ?? 'PENDING');
          }
        },
      },
    );
  // At a station it was a patient who appealed: they have no staff password to recover, and the next patient waits.
  const isStation = useCareStationStore(({ stationToken }) => !!stationToken);
  const goBack = () => router.dismissTo(isStation ? '/care-station' : '/(auth)/login');
  const recover = () => router.replace('/(auth)/forgot-password');

  return (
    <ProAuthShell
      eyebrow="Trust & Safety"
      title={reference ? 'Appeal submitted' : 'Suspension appeal'}
      subtitle={
        reference
          ? 'Your appeal has been logged for review.'
          : 'For suspended or banned accounts only. Active or locked accounts should use self-service recovery.'
      }
      trust="Appeals are reviewed by Quenmara trust & safety."
      onBack={() => goBackOr('/(auth)/login')}
    >
      {reference ? (
        <>
          <Notice
            tone="success"
            text={`Reference ${reference}`}
            note="We have recorded your appeal and will notify you once reviewed."
          />
          <Button label="Back to sign in" size="lg" onPress={goBack} />
        </>
      ) : (
        <>
          {notSuspended && (
            <Notice
              tone="info"
              text={notSuspended}
              button={isStation ? undefined : { label: 'Go to Self-Service Recovery', onPress: recover }}
            />
          )}
          <Input
            label="Work email or phone"
            placeholder="name@hospital.ng or +234..."
            autoCapitalize="none"
            autoCorrect={false}
            {...bind('identifier')}
          />
          <Input
            label="Reason for appeal"
            placeholder="Explain why the suspension should be reviewed"
            {...bind('reason')}
          />
          <Input
            label="Additional details (optional)"
            placeholder="Optional supporting context"
            multiline
            {...bind('details')}
          />
          <Button label="Submit Suspension Appeal" size="lg" loading={busy()} onPress={submit} />
          {!isStation && <Button label="Not suspended? Reset password instead" variant="ghost" onPress={recover} />}
        </>
      )}
    </ProAuthShell>
  );
}

const NOT_SUSPENDED = 'This account is not suspended. Use self-service password or Phone OTP recovery instead.';
