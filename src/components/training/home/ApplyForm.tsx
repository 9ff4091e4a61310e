import { useState } from 'react';

import { academyApi } from '@/core/api/endpoints/academy';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { Caption } from '@/ui/Caption';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { useAction } from '@/ui/sending/useAction';
import { compact } from '@/ui/sending/useFields';

import { InlineError } from '../notices';
import { loadNominees } from './courses';

interface ApplyFormProps {
  courseId: string;
  canNominate: boolean;
  refresh: () => Promise<void>;
  onDone: (words: string) => void;
  onCancel: () => void;
}

const MYSELF = { value: '', label: 'Myself' };

export function ApplyForm({ courseId, canNominate, refresh, onDone, onCancel }: ApplyFormProps) {
  const nominees = useCachedQuery('pro.academy.nominees', loadNominees, { ttlMs: 60_000, enabled: canNominate });
  const [nomineeUserId, setNominee] = useState(MYSELF.value);
  const [motivation, setMotivation] = useState('');
  const [failure, setFailure] = useState<string>();
  const { run, busy } = useAction();

  const send = () => {
    setFailure(undefined);
    const done = nomineeUserId
      ? 'Nomination sent. Quenmara will review it.'
      : 'Application sent. Quenmara will review it and tell you the next step.';
    void run('apply', () => academyApi.apply({ courseId, ...compact({ motivation, nomineeUserId }) }), {
      ok: done,
      fail: 'We could not send your application. Check your connection and try again.',
      say: setFailure,
      then: () => onDone(done),
      refresh,
    });
  };
  return (
    <>
      {canNominate && (
        <Choices
          label="Who is this application for?"
          options={[MYSELF, ...(nominees.data ?? [])]}
          value={nomineeUserId}
          onChange={setNominee}
        />
      )}
      {canNominate && nominees.error && !nominees.data && (
        <InlineError
          message="We could not load your shop staff. You can still apply for yourself."
          onRetry={nominees.refresh}
        />
      )}
      <Input
        multiline
        label="Why do you want this training? (optional)"
        maxLength={1000}
        value={motivation}
        onChangeText={setMotivation}
      />
      <Caption text="The training is free. Quenmara staff will check your identity and your shop before your application is approved." />
      {!!failure && <InlineError message={failure} onRetry={send} />}
      <SmallButtons
        buttons={[
          { label: 'Send application', loading: busy(), onPress: send },
          { label: 'Cancel', variant: 'ghost', disabled: busy(), onPress: onCancel },
        ]}
      />
    </>
  );
}
