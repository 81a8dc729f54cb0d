import brandData from '../data/brands.json';
import gradeData from '../data/grades.json';
import modelData from '../data/models.json';

export type Brand = (typeof brandData.brands)[number];
export type Model = (typeof modelData.models)[number];
export type Design = (typeof modelData.designs)[number];
export type ModelYear = (typeof modelData.modelYears)[number];
export type Powertrain = (typeof gradeData.powertrains)[number];
export type Grade = (typeof gradeData.grades)[number];

/** A grade (the version of a car that people buy), with its brand, model, design, model year and powertrain. */
export type Car = {
  brand: Brand;
  model: Model;
  design: Design;
  modelYear: ModelYear;
  powertrain: Powertrain;
  grade: Grade;
};

/** The names that identify a car in the data of posts and members. Without a `grade` they mean a whole model year. */
export type CarRef = { brand: string; model: string; year: number; grade?: string };

function createIdLookup<Row extends { id: number }>(rows: readonly Row[]): (id: number) => Row {
  const table = new Map(rows.map((row) => [row.id, row]));
  return (id) => table.get(id)!;
}

const brandOf = createIdLookup(brandData.brands);
const modelOf = createIdLookup(modelData.models);
const designOf = createIdLookup(modelData.designs);
const modelYearOf = createIdLookup(modelData.modelYears);
const powertrainOf = createIdLookup<Powertrain>(gradeData.powertrains);

/** All brands, the most popular first. */
export const brands: readonly Brand[] = [...brandData.brands].sort((one, other) => one.order - other.order);

/** All grades. Every list of cars is made from these records, so a car looks the same everywhere. */
export const cars: readonly Car[] = gradeData.grades.map((grade) => {
  const modelYear = modelYearOf(grade.yearId);
  const design = designOf(modelYear.designId);
  const model = modelOf(design.modelId);
  const powertrain = powertrainOf(grade.powertrainId);
  return { brand: brandOf(model.brandId), model, design, modelYear, powertrain, grade };
});

export const findCar = (gradeId: unknown) => cars.find(({ grade }) => grade.id === Number(gradeId));

/** Finds the grade with these names. If they don't include a grade, returns the first grade of the model year. */
export const findCarByName = (name: CarRef) =>
  cars.find(
    ({ brand, model, modelYear, grade }) =>
      brand.name === name.brand &&
      model.name === name.model &&
      modelYear.year === name.year &&
      grade.name === (name.grade ?? grade.name),
  );

export const isElectric = ({ powertrain }: Car) => powertrain.fuel === '전기';

/** A discount in percent of the car's price, with one decimal: "5.2". */
export const formatDiscountRate = ({ grade }: Car, amount = grade.discountCash) =>
  (grade.price ? (amount / grade.price) * 100 : 0).toFixed(1);
