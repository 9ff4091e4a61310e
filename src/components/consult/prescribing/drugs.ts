import { catalogApi } from '@/core/api/endpoints/catalog';
import { fieldsOf, listOf, text } from '@/core/base/readers';

import { catalogueSearch } from '../catalogueSearch';

export interface DrugCatalogEntry {
  name: string;
  genericName?: string;
  category?: string;
  commonDosages: string[];
  commonFrequencies: string[];
  standardDuration?: string;
}

export const searchDrugs = catalogueSearch(
  catalogApi.drugs,
  readDrug,
  'Drug suggestions are unavailable. You can still enter the medication manually.',
);

export function readDrug(entry: unknown): DrugCatalogEntry[] {
  const drug = fieldsOf(entry);
  const name = text(drug.name);
  if (!name) return [];
  return [
    {
      name,
      genericName: text(drug.genericName),
      category: text(drug.category),
      commonDosages: textsOf(drug.commonDosages),
      commonFrequencies: textsOf(drug.commonFrequencies),
      standardDuration: text(drug.standardDuration),
    },
  ];
}

const textsOf = (list: unknown): string[] => listOf(list).flatMap((item) => text(item) ?? []);
