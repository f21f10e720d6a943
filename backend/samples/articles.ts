import { readFileSync } from 'node:fs'
import type { Backend } from '../area'
import type { Article } from '../areas/articles'
import { storeFile } from '../core/files'

type Sample = Pick<Article, 'name' | 'tag' | 'cover'> & Partial<Article>

const picture = (product: string) => `static/products/${product}.svg`

const paragraphs = (...texts: string[]) => texts.map((text) => `<p>${text}</p>`).join('')

/** The app opens these by their ids. */
const known: Sample[] = [
  {
    id: 146,
    name: '隐形矫治器系列介绍',
    tag: '产品介绍',
    cover: picture('aligner'),
    content: paragraphs(
      '<strong>极光版</strong>：适合成人，矫治步数不限。',
      '<strong>TEEN版</strong>：适合替牙期，为萌出的牙齿预留空间。',
    ),
  },
  {
    id: 210,
    name: '膜片升级须知',
    tag: '产品介绍',
    cover: picture('film-three'),
    content: paragraphs('新膜片更柔韧，初戴时压力更小。升级后，同一阶段的矫治器使用同一种膜片。'),
  },
  {
    id: 262,
    name: '颌位重建参考',
    tag: '临床技巧',
    cover: picture('aligner'),
    content: paragraphs(
      '颌位重建后，请在新的颌位上取咬合记录，再拍摄照片。',
      '咬合记录随模型寄出，或与上颌、下颌的口扫数据一起上传。',
    ),
  },
]

const films: Sample[] = [
  { name: '硅橡胶取模的五个要点', tag: '临床技巧', cover: picture('bracket-guide') },
  { name: '矫治器怎样清洁', tag: '患者教育,口腔护理', cover: picture('aligner-teen') },
  { name: '活动矫治器的调整', tag: '临床技巧', cover: picture('removable-appliance') },
  { name: '全瓷冠试戴与粘接', tag: '临床技巧', cover: picture('crown') },
]

const texts: Sample[] = [
  {
    name: '戴上保持器以后，要注意什么？',
    tag: '患者教育',
    cover: picture('retainer'),
    content:
      paragraphs('矫治结束后的头一年，牙齿仍有回到原位的倾向。保持器的作用，是让牙齿在新的位置上稳定下来。') +
      '<h3>每天怎样清洁</h3>' +
      paragraphs('取下后用冷水冲洗，再用软毛牙刷轻刷。不要用热水浸泡，以免变形。') +
      '<h3>什么时候复诊</h3>' +
      paragraphs('请按医生约定的时间复诊；保持器松动、开裂或丢失时，尽快联系门诊。'),
  },
  {
    name: '运动牙套什么时候戴',
    tag: '患者教育',
    cover: picture('sports-guard'),
    content: paragraphs('篮球、拳击、滑板等有碰撞的运动，全程佩戴。'),
  },
  {
    name: '在家美白的注意事项',
    tag: '患者教育',
    cover: picture('whitening-tray'),
    content: paragraphs('凝胶只需米粒大小。牙齿敏感时停用两天。'),
  },
  {
    name: '儿童早期矫治的时机',
    tag: '临床技巧',
    cover: picture('child-trainer'),
    content: paragraphs('反颌、口呼吸和不良习惯应尽早干预，不必等到换完牙。'),
  },
  {
    name: '活动义齿的日常护理',
    tag: '患者教育',
    cover: picture('removable-denture'),
    content: paragraphs('睡前取下，放在清水中保存。'),
  },
]

/** Covers are squares, and all videos show the same film. */
export function sampleArticles(backend: Backend): Article[] {
  const { newId, clock } = backend
  const createTime = clock.text().slice(0, 16)
  const article = (sample: Sample, type: number): Article => ({ id: newId(), type, height: 335, createTime, ...sample })
  const video = 'video/film.mp4'
  const videoVersion = storeFile(backend, `obs/${video}`, new Uint8Array(readFileSync('backend/samples/film.mp4')))
  return [
    ...films.map((sample) => article({ ...sample, video, videoVersion }, 1)),
    ...texts.map((sample) => article(sample, 2)),
    ...known.map((sample) => article(sample, 2)),
  ]
}
