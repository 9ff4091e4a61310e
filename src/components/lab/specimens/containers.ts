export const LAB_SPECIMEN_CONTAINERS = [
  { suffix: 'E', label: 'E · EDTA (Purple)', colorHint: 'Purple top', collectionType: 'EDTA Whole Blood' },
  { suffix: 'S', label: 'S · SST (Gold)', colorHint: 'Gold/Red serum', collectionType: 'SST Serum' },
  { suffix: 'F', label: 'F · Fluoride (Grey)', colorHint: 'Grey glucose', collectionType: 'Fluoride Oxalate' },
  { suffix: 'C', label: 'C · Citrate (Blue)', colorHint: 'Light blue coag', collectionType: 'Sodium Citrate' },
  { suffix: 'U', label: 'U · Universal', colorHint: 'Urine / Stool', collectionType: 'Universal Container' },
  { suffix: 'M', label: 'M · Culture Swab', colorHint: 'Microbiology swab', collectionType: 'Culture Swab' },
];

export const containerOf = (letter: string) => LAB_SPECIMEN_CONTAINERS.find(({ suffix }) => suffix === letter);
