import { attentionFlagsApi } from '@/core/api/endpoints/wardOrders';
import { soon } from '@/core/base/within';
import { ATTENTION_FLAG_REASON_LIMIT, validateAttentionFlagReason } from '@/core/rules/ward/attentionFlags';
import { choicesOf } from '@/core/rules/choices';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { Column } from '@/ui/Columns';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { timesIn } from '@/ui/sending/useDraft';
import { useDraftFields } from '@/ui/sending/useFields';

import type { Chart } from '../admission/useChart';
import { loadFlags, readFlag } from './flags';

const PRIORITIES = choicesOf(['low', 'medium', 'high']);

const ALREADY_RESOLVED = {
  message: 'Your first try had arrived, and the flag has been resolved since. Raise it anew if it is still needed.',
  variant: 'warning' as const,
};

const BLANK = { reason: '', priority: 'medium' };

const lineOf = ({ priority, reason = '' }: Partial<typeof BLANK>) => `${priority} ${reason.trim()}`;

export function FlagForm({ chart }: { chart: Chart }) {
  const { flags, isWritable, admissionId } = chart;
  const subject = `attention flag ${admissionId}`;
  const { fields, bind, bindChoice, send, attempt } = useDraftFields(subject, BLANK, (typed) =>
    timesIn(flags.data?.map(lineOf), lineOf(typed)),
  );
  const { run, busy } = useAction({ thing: subject });
  if (!isWritable || !flags.data) return null;

  const body = { reason: fields.reason.trim(), priority: fields.priority };
  const create = async () => {
    const isSecondTry = attempt.isOpen();
    const made = readFlag(await attentionFlagsApi.create(admissionId, body), chart);
    // After a lost answer it is the first try's, which somebody may have seen to since.
    const listed = isSecondTry ? await soon(loadFlags(chart)).catch(() => []) : [];
    return listed.find(({ id }) => id === made?.id) ?? made;
  };
  const createAttentionFlag = () =>
    run('create', () => send(create), {
      check: () => validateAttentionFlagReason(body.reason),
      ok: (flag) => (flag?.resolvedAt ? ALREADY_RESOLVED : 'Attention flag created'),
      fail: 'Could not create attention flag',
      then: (flag) => flag && flags.update((held) => [flag, ...held.filter(({ id }) => id !== flag.id)]),
      refresh: flags.reload,
    });
  return (
    <Column>
      <Card title="New staff attention flag" gap="md">
        <Caption text="Staff-only clinical context. Flag reasons are not shown in the Patient app or patient notifications." />
        <Input
          multiline
          label="Reason"
          placeholder="Describe why staff attention is required"
          helperText={`${body.reason.length}/${ATTENTION_FLAG_REASON_LIMIT} characters`}
          maxLength={ATTENTION_FLAG_REASON_LIMIT}
          editable={!busy()}
          {...bind('reason')}
        />
        <Choices label="Priority" options={PRIORITIES} disabled={busy()} {...bindChoice('priority')} />
        <Button label="Create attention flag" loading={busy()} disabled={!body.reason} onPress={createAttentionFlag} />
      </Card>
    </Column>
  );
}
