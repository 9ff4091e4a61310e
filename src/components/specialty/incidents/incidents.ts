import { incidentApi, mmReviewApi } from '@/core/api/endpoints/incidents';
import { fieldsOf, listOf, type Loose } from '@/core/base/readers';
import { rowsOf, timeOf } from '@/core/rules/answers';
import { firstStr, labelOf, titleCase } from '@/core/rules/words';

import { shortReference } from '../board/references';

export interface Incident {
  id: string;
  number?: string;
  title: string;
  status: string;
  isOpen: boolean;
  incidentClass?: string;
  harmGrade?: string;
  location?: string;
  occurredAt?: number;
  createdAt?: number;
}

export const loadIncidents = async (facilityId: string): Promise<Incident[]> =>
  rowsOf(await incidentApi.list(facilityId), readIncident).sort(openThenNewest);

function readIncident(incident: Loose, place: number): Incident {
  const status = firstStr(incident.status) ?? 'reported';
  const kind = titleCase(incident.icpsClass);
  const classified = kind && [kind, titleCase(incident.icpsSubcategory)].filter(Boolean).join(' — ');
  return {
    id: firstStr(incident.incidentId) ?? `incident-${place}`,
    number: firstStr(incident.incidentNumber),
    title: firstStr(incident.description, classified) ?? 'Safety incident',
    status,
    isOpen: ['reported', 'under_review', 'action_planned'].includes(status),
    incidentClass: firstStr(incident.incidentClass),
    harmGrade: firstStr(incident.harmGrade),
    location: firstStr(incident.location),
    occurredAt: timeOf(incident.occurredAt),
    createdAt: timeOf(incident.createdAt),
  };
}

/** A case of the mortality-and-morbidity review. */
export interface ReviewCase {
  id: string;
  reference?: string;
  title: string;
  status: string;
  isOpen: boolean;
  openActions: number;
  /** Only once the case has been reviewed. */
  preventability?: string;
  isLinked: boolean;
  presentedAt?: number;
  createdAt?: number;
}

const CASE_TITLES = {
  mpdsr: 'Maternal death (MPDSR)',
  maternal_death: 'Maternal death',
  perinatal_death: 'Perinatal death / stillbirth',
  incident: 'Linked safety incident',
  never_event: 'Never event',
  surgical_count_discrepancy: 'Surgical count discrepancy',
  transfusion_reaction: 'Transfusion reaction',
  manual: 'Presented case',
};

export const loadReviewCases = async (facilityId: string): Promise<ReviewCase[]> =>
  rowsOf(await mmReviewApi.cases(facilityId), readReviewCase).sort(openThenNewest);

const readReviewCase = (review: Loose, place: number): ReviewCase => ({
  id: firstStr(review.caseId) ?? `case-${place}`,
  reference: shortReference(firstStr(review.caseId) ?? ''),
  title: labelOf(CASE_TITLES, review.sourceKind, titleCase(review.sourceKind) || 'M&M case'),
  status: firstStr(review.status) ?? 'identified',
  isOpen: review.status !== 'closed',
  openActions: listOf(review.actions).filter((action) => fieldsOf(action).status !== 'closed').length,
  preventability: review.reviewedAt ? titleCase(review.preventability) : undefined,
  isLinked: !!review.linkedIncidentId,
  presentedAt: timeOf(review.presentedAt),
  createdAt: timeOf(review.createdAt),
});

type Dated = Pick<Incident, 'isOpen' | 'occurredAt' | 'createdAt'>;

const dateOf = ({ occurredAt, createdAt }: Dated) => occurredAt ?? createdAt ?? 0;

const openThenNewest = (one: Dated, other: Dated) =>
  Number(other.isOpen) - Number(one.isOpen) || dateOf(other) - dateOf(one);
