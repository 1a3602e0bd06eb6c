/** Positions are gcj02. */
export const cities = [
  { province: '上海市', city: '上海市', district: '黄浦区', lng: 121.473, lat: 31.23 },
  { province: '浙江省', city: '杭州市', district: '西湖区', lng: 120.155, lat: 30.274 },
  { province: '四川省', city: '成都市', district: '锦江区', lng: 104.066, lat: 30.572 },
  { province: '北京市', city: '北京市', district: '东城区', lng: 116.407, lat: 39.904 },
  { province: '广东省', city: '广州市', district: '越秀区', lng: 113.264, lat: 23.129 },
]
