/** A suggested model year. The search history keeps the same record. */
export type AutocompleteCar = {
  id_carbrand: number;
  id_carmodel: number;
  id_carmodel_year: number;
  image_url: string;
  /** Its first word is the brand: "현대 그랜저 24년식". */
  name: string;
};
