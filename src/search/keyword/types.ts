/** A car that is suggested for a keyword. The search history stores the same object. */
export type AutocompleteCar = {
  id_carbrand: number;
  id_carmodel: number;
  id_carmodel_year: number;
  image_url: string;
  /** For example "현대 그랜저 24년식". The first word is the brand. */
  name: string;
};
