import type { PosterInfo } from '@/api/employee'
import type { Article as ArticleText, ArticleRow, DemoCase } from '@/api/home'
import type { LiveDetail, LiveReplay, LiveRoom } from '@/api/live'
import { type Ask, defineArea, page, refuse } from '../area'
import { sampleArticles } from '../samples/articles'
import { sampleDemoCases } from '../samples/demoCases'
import { sampleLiveRooms } from '../samples/liveRooms'
import { posterTags, samplePosters } from '../samples/posters'

export type Article = ArticleRow & ArticleText

export type Poster = ArticleRow & { tagId: number }

export type BroadcastRoom = LiveRoom & { id: number; accUserId: number; channelId: number; replays: LiveReplay[] }

interface Follow {
  id: number
  userId: string
  anchorId: number
}

declare module '../area' {
  interface State {
    articles: Article[]
    posters: Poster[]
    liveRooms: BroadcastRoom[]
    follows: Follow[]
    /** What accounts print on their posters, by user and clinic. */
    posterInfos: Map<string, PosterInfo>
    /** Shown to every account; their plans open in the 3D viewer without belonging to a clinic. */
    demoCases: DemoCase[]
  }
}

const POSTER = 3

const articleTags = ['临床技巧', '患者教育', '产品介绍'].map((name, index) => ({ id: index + 1, name }))

const ownPoster = ({ account, clinic }: Ask) => `${account.userId} ${clinic.clinicId}`

export const articles = defineArea({
  seed: (backend) => ({
    articles: sampleArticles(backend),
    posters: samplePosters(backend.newId),
    liveRooms: sampleLiveRooms(backend),
    follows: [],
    posterInfos: new Map(),
    demoCases: sampleDemoCases(backend),
  }),

  handlers: {
    'GET /tayuline-api/order/demo': ({ state }) => state.demoCases,

    'GET /tayuline-api/article/open/tags': () => articleTags,

    'POST /tayuline-api/article/open/query': ({ state, body }) => {
      const { type, tagId } = body
      if (Number(type) === POSTER) {
        return page(
          state.posters.filter((poster) => !tagId || poster.tagId === Number(tagId)),
          body,
        )
      }
      const tag = articleTags.find(({ id }) => id === Number(tagId))?.name
      const found = state.articles.filter(
        (article) => (!type || article.type === Number(type)) && (!tag || article.tag?.split(',').includes(tag)),
      )
      return page(
        found.map(({ id, type, name, cover, height }) => ({ id, type, name, cover, height })),
        body,
      )
    },

    'GET /tayuline-api/article/open/detail/{id}': ({ state, params }) =>
      state.articles.find(({ id }) => String(id) === params.id) ?? refuse('文章不存在'),

    'GET /tayuline-api/article/open/posterTags': () => posterTags,

    'GET /tayuline-api/article/savePoster': ({ state, query }) => {
      if (!state.posters.some(({ id }) => String(id) === query.id)) refuse('海报不存在')
      return null
    },

    'POST /tenant-api/account/getPosterInfo': (ask): PosterInfo =>
      ask.state.posterInfos.get(ownPoster(ask)) ?? {
        companyShortName: ask.clinic.clinicName,
        telephone: ask.account.phone,
        companyAddr: '测试省测试市测试区测试路8号',
        avatar: '',
      },

    'POST /tenant-api/account/editPosterInfo': (ask) => {
      const { companyShortName, telephone, companyAddr, avatar } = ask.body
      if (!companyShortName || !telephone || !companyAddr) refuse('请填写完整的门诊信息')
      ask.state.posterInfos.set(ownPoster(ask), { companyShortName, telephone, companyAddr, avatar })
      return null
    },

    'POST /tayuline-api/liveBroadcast/query': ({ state, account }) => ({
      records: state.liveRooms.map(({ replays: _, ...room }) => {
        const follow = state.follows.find((one) => one.userId === account.userId && one.anchorId === room.accUserId)
        return { ...room, followId: follow?.id ?? null, followStatus: follow ? 0 : 1 }
      }),
    }),

    'GET /tayuline-api/liveBroadcast/detail/{id}': ({ state, account, params }): LiveDetail => {
      const room = state.liveRooms.find(({ id }) => String(id) === params.id) ?? refuse('直播间不存在')
      const { id, status, channelId, accUserId, replays } = room
      return {
        liveBroadcastVO: { id, status, channelId },
        doctorsAccountVO: { accId: `anchor-${accUserId}`, token: `anchor-room-${id}` },
        userAccountVO: { accId: `viewer-${account.userId}`, token: `viewer-room-${id}` },
        liveBroadcastHistoryVO: replays,
      }
    },

    'POST /tenant-api/liveBroadcast/changeFollow': ({ backend, state, account, body }) => {
      const anchorId = Number(body.userId)
      if (!state.liveRooms.some(({ accUserId }) => accUserId === anchorId)) refuse('主播不存在')
      const { userId } = account
      state.follows = state.follows.filter((one) => one.userId !== userId || one.anchorId !== anchorId)
      if (Number(body.status) === 0) state.follows.push({ id: backend.newId(), userId, anchorId })
      return null
    },
  },
})
