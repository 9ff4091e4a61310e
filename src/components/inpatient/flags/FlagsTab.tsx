import { attentionFlagsApi } from '@/core/api/endpoints/wardOrders';
import { Column, Columns } from '@/ui/Columns';
import { Rows } from '@/ui/lists/Rows';
import { useAction } from '@/ui/sending/useAction';

import { RefreshedList } from '../admission/RefreshedList';
import type { Chart } from '../admission/useChart';
import { FlagCard } from './FlagCard';
import { FlagForm } from './FlagForm';
import { type AttentionFlag, readFlag } from './flags';

const NOT_WRITABLE = 'Attention flags are not writable for the current admission scope';
const NO_FLAGS = {
  emoji: '🚩',
  title: 'No attention flags',
  description: 'There are no staff attention flags for this admission.',
};

export function FlagsTab({ chart }: { chart: Chart }) {
  const { flags, isWritable } = chart;
  const { run, busy } = useAction();
  const resolveAttentionFlag = ({ id }: AttentionFlag) =>
    run(id, async () => readFlag(await attentionFlagsApi.resolve(id), chart), {
      check: () => !isWritable && NOT_WRITABLE,
      ok: 'Attention flag resolved',
      fail: 'Could not resolve attention flag',
      then: (resolved) =>
        resolved?.id === id && flags.update((held) => held.map((one) => (one.id === id ? resolved : one))),
      refresh: flags.reload,
    });
  return (
    <Columns>
      <FlagForm chart={chart} />
      <Column>
        <RefreshedList title="Attention flags" of={flags} empty={NO_FLAGS}>
          <Rows>
            {flags.data?.map((flag) => (
              <FlagCard
                key={flag.id}
                flag={flag}
                resolve={isWritable && { loading: busy(flag.id), onPress: () => resolveAttentionFlag(flag) }}
              />
            ))}
          </Rows>
        </RefreshedList>
      </Column>
    </Columns>
  );
}
