import brandData from '../data/brands.json';
import gradeData from '../data/grades.json';
import modelData from '../data/models.json';
import { ok, on, refuse, type Route } from '../http';

const withId = <Row extends { id: number }>(rows: readonly Row[], id: number) =>
  rows.find((row) => row.id === id);

/** The names of a grade's car, or nothing when there is no such grade. */
function describeCar(gradeId: string) {
  const grade = withId(gradeData.grades, Number(gradeId));
  if (!grade) return undefined;
  const { designId } = withId(modelData.modelYears, grade.yearId)!;
  const { modelId } = withId(modelData.designs, designId)!;
  const model = withId(modelData.models, modelId)!;
  const { name: brand } = withId(brandData.brands, model.brandId)!;
  return { basic_info: { id_cargrade: grade.id, brand, model: model.name, grade: grade.name } };
}

export const comparison: Route[] = [
  on('main', 'GET', 'v7/car/compare/car-all/:first/:second', ({ params }) => {
    const first_compare = describeCar(params.first!);
    const second_compare = describeCar(params.second!);
    if (!first_compare || !second_compare) return refuse(404, '차량을 찾을 수 없습니다.');
    return ok({ first_compare, second_compare });
  }),
];
