import { practiceApi } from '@/core/api/endpoints/practice';
import { fieldsOf, text } from '@/core/base/readers';
import { countOf, timeOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';
import { firstStr } from '@/core/rules/words';

import { pageOf } from '../pageOf';

export const PAGE_SIZE = 25;

export interface PanelQuery {
  status: 'active' | 'archived' | 'all';
  q: string;
  offset: number;
}

export type PanelMember = Awaited<ReturnType<typeof loadPanelPage>>['members'][number];

export async function loadPanelPage(practiceId: string, { status, q, offset }: PanelQuery) {
  const answer = await practiceApi.panel(practiceId, { status, limit: PAGE_SIZE, offset, q: q || undefined });
  const meta = fieldsOf(fieldsOf(answer).meta);
  return {
    members: pageOf(answer).map((member, place) => ({
      id: firstStr(member.membershipId) ?? `place-${place}`,
      patientId: firstStr(member.patientId),
      name: firstStr(member.patientName) ?? 'Patient',
      status: text(member.status),
      recordScope: text(member.recordScope),
      outstandingResults: countOf(member.outstandingResults),
      consultCount: countOf(member.consultCount),
      lastConsultAt: timeOf(member.lastConsultAt),
      joinedAt: timeOf(member.joinedAt),
    })),
    meta: {
      count: finiteNumber(meta.count),
      hasMore: meta.hasMore === true,
      searchedThisPageOnly: meta.searchScope === 'current_page',
      rollupTruncated: meta.rollupTruncated === true,
    },
  };
}
