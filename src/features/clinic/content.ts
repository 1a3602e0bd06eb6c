import { settings } from '@/store/settings'

export interface DoctorCard {
  src: string
  name: string
  hospital: string
  /** What the doctor is good at. */
  text: string
  /** Out of five. */
  goods: string
  reception: string
  approval: string
  /** Yuan for a consultation in writing, and for one by phone. */
  money1: string
  money2: string
  /** Empty when the doctor gives no consultations by phone. */
  num: string
}

export interface LectureCard {
  goods_thumb: string
  src: string
  name: string
  position: string
  department: string
  goods_desc: string
}

const picture = (name: string) => `${settings.pictureHost}/${name}.svg`

const doctor = (
  face: number,
  name: string,
  hospital: string,
  skills: string,
  [goods, reception, approval, money1, money2]: string[],
  num = '',
): DoctorCard => ({
  src: picture(`avatar/face-${face}`),
  name,
  hospital,
  text: `擅长：${skills}`,
  goods,
  reception,
  approval,
  money1,
  money2,
  num,
})

const lin = doctor(12, '林知远', '橙屿第一医院', '颈椎病、腰椎间盘突出、骨质疏松...', [
  '5.0',
  '5.2千',
  '100',
  '160',
  '240',
])
const shen = doctor(
  13,
  '沈若溪',
  '橙屿妇幼保健院',
  '小儿感冒、湿疹、过敏性鼻炎...',
  ['4.9', '3.8千', '96', '80', '150'],
  '1',
)
const gu = doctor(14, '顾明川', '海湾中医院', '失眠、脾胃调理、慢性咳嗽', ['4.8', '2.1千', '88', '60', '120'])
const tang = doctor(
  16,
  '唐亦安',
  '橙屿第二医院',
  '高血压、冠心病、心律失常',
  ['4.9', '4.6千', '98', '120', '200'],
  '1',
)

export const consultationDoctors = [lin, shen, gu]
export const diseaseDoctors = [gu, tang]
export const departmentDoctors = [lin, shen, gu, tang]

const lecture = (
  thing: string,
  face: number,
  [name, position, department, title]: string[],
): LectureCard => ({
  goods_thumb: picture(`goods/${thing}`),
  src: picture(`avatar/face-${face}`),
  name,
  position,
  department,
  goods_desc: title,
})

export const lectures = [
  lecture('pillow-1', 12, ['林知远', '主任医师', '橙屿第一医院 骨科', '久坐的人怎样护好颈椎']),
  lecture('babybottle-2', 13, ['沈若溪', '副主任医师', '橙屿妇幼保健院 儿科', '宝宝发烧先做哪三件事']),
  lecture('tea-3', 14, ['顾明川', '主治医师', '海湾中医院 中医科', '换季咳嗽的家常调理']),
  lecture('apple-4', 16, ['唐亦安', '主任医师', '橙屿第二医院 心血管内科', '高血压患者的一日三餐']),
  lecture('cream-1', 17, ['许清禾', '副主任医师', '橙屿第一医院 皮肤科', '湿疹反复，问题出在哪']),
  lecture('lamp-2', 19, ['周予宁', '主治医师', '海湾医院 心理科', '睡不着的夜晚可以做什么']),
]

export const banners = ['consultation', 'checkup', 'medicine', 'nursing'].map(name =>
  picture(`banner/${name}`),
)

export const departments = [
  ['皮肤科', 'cream'],
  ['儿科', 'babybottle'],
  ['妇科', 'flower'],
  ['外科', 'scissors'],
  ['男科', 'dumbbell'],
  ['内科', 'medicine'],
  ['产科', 'bear'],
  ['肛肠科', 'jar'],
].map(([title, thing]) => ({ title, src: picture(`icon/${thing}`) }))

export const diseases = '痔疮 高血压 乙肝 感冒 肺癌 湿疹 肺结节 痤疮 糖尿病 抑郁症 梅毒'.split(' ')

export const departmentTabs =
  '全部 内科 外科 妇科 产科 儿科 中医科 耳鼻喉科 眼科 消化内科 精神科 心理科 性病科 神经内科 骨科 心血管内科 肛肠科 肿瘤科 整型美容科 营养科 报告解读科'.split(
    ' ',
  )

export const profile = {
  name: lin.name,
  hospital: lin.hospital,
  portrait: lin.src,
  skills:
    '从事骨科临床工作三十年，擅长颈椎病、腰椎间盘突出、骨关节炎和骨质疏松的诊治，重视保守治疗与康复锻炼相结合，尽量让患者少受苦、少花钱。',
  reason: '讲解耐心，方案清楚，复诊患者评价很高。',
  greeting: '身体是慢慢累坏的，也可以慢慢养好，我陪您一起。',
}
