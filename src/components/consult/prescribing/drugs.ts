import { catalogApi } from '@/core/api/endpoints/catalog';
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { isFilled } from '@/core/rules/words';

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
      commonDosages: listOf(drug.commonDosages).filter(isFilled),
      commonFrequencies: listOf(drug.commonFrequencies).filter(isFilled),
      standardDuration: text(drug.standardDuration),
    },
  ];
}
