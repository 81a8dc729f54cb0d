import { findCar, type Car } from '../cars/catalogue';
import { ok, on, refuse, type Route } from '../http';

const describe = ({ brand, model, grade }: Car) => ({
  basic_info: { id_cargrade: grade.id, brand: brand.name, model: model.name, grade: grade.name },
});

export const comparison: Route[] = [
  on('main', 'GET', 'v7/car/compare/car-all/:first/:second', ({ params }) => {
    const [first, second] = [findCar(params.first), findCar(params.second)];
    if (!first || !second) return refuse(404, '차량을 찾을 수 없습니다.');
    return ok({ first_compare: describe(first), second_compare: describe(second) });
  }),
];
