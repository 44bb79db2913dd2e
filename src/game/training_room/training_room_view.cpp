// The window of trainings. Its pages belong to the features whose dungeons they lead to, and are there as soon as those are.
class TrainingRoomCtrl : public BaseController {
  SINGLETON(TrainingRoomCtrl)
};

VIEW("TrainingRoom", BigWindow);
