import centerData from '../data/centers.json';
import regionData from '../data/regions.json';

export const CENTER_TYPE = { serviceCenter: 1, showroom: 2 } as const;

/** All showrooms and service centres, each with its city, district and full address. */
export const centers = centerData.centers.map((center) => {
  const district = regionData.districts.find(({ id }) => id === center.districtId)!;
  const city = regionData.cities.find(({ id }) => id === district.cityId)!;
  return { ...center, city, district, address: `${city.name} ${district.name} ${center.address}` };
});
